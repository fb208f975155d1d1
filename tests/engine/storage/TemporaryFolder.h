#pragma once
// A folder that goes with the test, in memory where the system offers that.
#include <string>

#include "engine/storage/Files.h"

struct TemporaryFolder {
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string path;
};

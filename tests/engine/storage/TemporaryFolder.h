#pragma once
// A folder that is deleted after the test. It is in memory where the system offers that.
#include <string>

#include "engine/storage/Files.h"

struct TemporaryFolder {
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string path;
};

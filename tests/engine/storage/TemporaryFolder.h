#pragma once
// A folder that is deleted after the test.
#include <filesystem>
#include <string>

#include "engine/storage/Files.h"

struct TemporaryFolder {
    TemporaryFolder();  // in memory where the system offers that, because some tests sync thousands of times
    // Containers don't run programs in the folder for shared memory: a test that runs some must choose another place.
    explicit TemporaryFolder(const std::filesystem::path& place);
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string path;
};

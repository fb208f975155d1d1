#pragma once
// A folder that is deleted after the test.
#include <filesystem>
#include <string>

#include "engine/storage/Files.h"

struct TemporaryFolder {
    TemporaryFolder();  // in memory where the system offers that, because some tests sync thousands of times
    // In `parent`. A test that runs programs from its folder needs this, because containers allow none in shared memory.
    explicit TemporaryFolder(const std::filesystem::path& parent);
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string path;
};

#pragma once
// A folder that goes with the test, in memory where the system offers that.
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/storage/Files.h"

struct TemporaryFolder {
    TemporaryFolder() {
        std::string place = access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path().string();
        path = place + "/tidemill-XXXXXX";
        if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder in " + place);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string path;
};

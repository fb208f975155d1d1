#include "TemporaryFolder.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>

TemporaryFolder::TemporaryFolder() {
    std::string place = access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path().string();
    path = place + "/tidemill-XXXXXX";
    if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder in " + place);
}

TemporaryFolder::~TemporaryFolder() { std::filesystem::remove_all(path); }

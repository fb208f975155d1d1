#include "TemporaryFolder.h"

#include <unistd.h>

#include <cstdlib>

TemporaryFolder::TemporaryFolder() : TemporaryFolder(access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path()) {}

TemporaryFolder::TemporaryFolder(const std::filesystem::path& parent) : path(parent / "tidemill-XXXXXX") {
    if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder in " + parent.string());
}

TemporaryFolder::~TemporaryFolder() { std::filesystem::remove_all(path); }

#pragma once
// Lets a second start of the game call the running one, which then brings its window to the front. The second start knows of the running
// game because KeyValueStore::Open() throws StoreInUse.
#include <string>

class SingleInstance {
public:
    // For the running game: receives the calls of later starts, through a socket in this folder.
    explicit SingleInstance(const std::string& folder);
    ~SingleInstance();
    bool WasCalled();  // since the last WasCalled()

    // For the second start. False when no running game receives the call.
    static bool Call(const std::string& folder);

    SingleInstance(const SingleInstance&) = delete;
    SingleInstance& operator=(const SingleInstance&) = delete;

private:
    std::string path_;
    int socket_ = -1;
};

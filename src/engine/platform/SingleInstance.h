#pragma once
// Lets the game run only once. A second start calls the running game, which then brings its window to the front.
#include <string>

class SingleInstance {
public:
    // For the running game: receives the calls in this folder.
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

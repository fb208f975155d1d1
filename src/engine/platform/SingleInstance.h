#pragma once
// The game runs once. Whoever starts it again calls the running one, which brings its window to the front.
#include <string>

class SingleInstance {
public:
    // For the running game, which hears the calls in this folder.
    explicit SingleInstance(const std::string& folder);
    ~SingleInstance();
    bool WasCalled();  // since the last question

    // For the second one. False when nobody hears.
    static bool Call(const std::string& folder);

    SingleInstance(const SingleInstance&) = delete;
    SingleInstance& operator=(const SingleInstance&) = delete;

private:
    std::string path_;
    int socket_ = -1;
};

#pragma once
// Files that are being fetched from the web, one transfer a url. A transfer leaves the list when it is complete, has
// failed or was stopped, before anybody is told: the next request for the url starts a new one, which goes on where
// the last ended.
#include <cstdint>
#include <functional>
#include <map>
#include <string>

class Files;
class Http;

class Downloads {
public:
    struct Listener {
        std::function<void(std::int64_t bytes)> total;             // once, when the server names the length
        std::function<void(float part)> progress;                  // 0 to 1; not while the length is unknown
        std::function<void(const std::string& path)> complete;
        std::function<void(const std::string& message)> failed;
    };

    Downloads(Http& http, const Files& files);
    ~Downloads();  // stops all

    // Into the player's folder. False, and nobody is told: this url is already being fetched, or another one into the
    // same file, or the name leads out of the folder.
    bool Start(const std::string& url, const std::string& file, Listener listener);
    void Stop(const std::string& url);
    void StopAll();
    bool IsRunning(const std::string& url) const { return running_.contains(url); }

    Downloads(const Downloads&) = delete;
    Downloads& operator=(const Downloads&) = delete;

private:
    struct Running {
        int request = 0;
        std::string path;
        Listener listener;
        bool toldTotal = false;
    };
    Http& http_;
    const Files& files_;
    std::map<std::string, Running> running_;
};

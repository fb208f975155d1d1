#pragma once
// Downloads of files, one at a time for each address. A download leaves the list before `complete` or `failed` is called, so these may
// start it again. An interrupted download can continue when the same file is requested from the same address again.
#include <cstdint>
#include <functional>
#include <map>
#include <string>

class Files;
class Http;

class Downloads {
public:
    struct Listener {
        std::function<void(std::int64_t bytes)> total;             // called once, when the server sends the length
        std::function<void(float part)> progress;                  // from 0 to 1; not called while the length is unknown
        std::function<void(const std::string& path)> complete;
        std::function<void(const std::string& message)> failed;
    };

    Downloads(Http& http, const Files& files);
    ~Downloads();  // stops all downloads

    // Downloads into the player's folder. Returns false without calling the listener when this address, or another one into the same file,
    // is already being downloaded, or when the name leads out of the folder.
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
        bool hasReportedTotal = false;
    };
    Http& http_;
    const Files& files_;
    std::map<std::string, Running> running_;
};

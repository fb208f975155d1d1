#include "spare/web/Downloads.h"

#include "engine/storage/Files.h"
#include "spare/web/Http.h"

Downloads::Downloads(Http& http, const Files& files) : http_(http), files_(files) {}
Downloads::~Downloads() { StopAll(); }

bool Downloads::Start(const std::string& url, const std::string& file, Listener listener) {
    std::string path = files_.PathOf(file);
    if (path.empty() || IsRunning(url)) return false;
    for (const auto& [other, running] : running_)
        if (running.path == path) return false;
    Running& running = running_[url];
    running.path = path;
    running.listener = std::move(listener);
    auto progress = [this, url](const HttpProgress& soFar) {
        Running& running = running_.at(url);
        if (soFar.total <= 0) return;
        Listener listener = running.listener;
        if (!std::exchange(running.hasReportedTotal, true) && listener.total) listener.total(soFar.total);
        if (IsRunning(url) && listener.progress) listener.progress(float(double(soFar.done) / double(soFar.total)));
    };
    auto done = [this, url](const HttpAnswer& answer) {
        Running ended = std::move(running_.at(url));
        running_.erase(url);
        if (answer.Ok() && ended.listener.complete) ended.listener.complete(ended.path);
        if (!answer.Ok() && ended.listener.failed) ended.listener.failed(answer.error);
    };
    running.request = http_.Send({.url = url, .saveTo = path}, done, progress);
    return true;
}

void Downloads::Stop(const std::string& url) {
    auto found = running_.find(url);
    if (found == running_.end()) return;
    int request = found->second.request;
    running_.erase(found);
    http_.Cancel(request);
}

void Downloads::StopAll() {
    while (!running_.empty()) Stop(std::string(running_.begin()->first));
}

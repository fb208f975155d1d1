#include "engine/Log.h"

#include <mutex>

#include "engine/LogListener.h"

namespace {
struct State {
    std::mutex lock;
    std::deque<std::string> lines;
    std::unordered_map<std::string, int> repeats;
    std::FILE* file = nullptr;
    bool quiet = false;
    std::shared_ptr<const std::function<void(Log::Level, const std::string&)>> listener;
};
State& Get() {
    static auto* state = new State;  // never destroyed: late destructors may still log
    return *state;
}
constexpr const char* Names[] = {"info", "warning", "error"};
}  // namespace

void Log::SetListener(std::function<void(Level, const std::string&)> listener) {
    auto next = listener ? std::make_shared<const std::function<void(Level, const std::string&)>>(std::move(listener)) : nullptr;
    std::lock_guard guard(Get().lock);
    Get().listener.swap(next);
}

void Log::Write(Level level, std::string_view line) {
    State& s = Get();
    std::unique_lock guard(s.lock);
    std::string text = fmt::format("{}: {}", Names[int(level)], line);
    s.lines.push_back(text);
    if (s.lines.size() > 10000) s.lines.pop_front();
    if (s.repeats.size() > 20000) s.repeats.clear();
    int count = ++s.repeats[text];
    if (count > 1) {
        // 10, 100, 1000 ...: enough to see that it goes on
        int power = 10;
        while (power < count) power *= 10;
        if (count != power) return;
        text += fmt::format(" ({} times)", count);
    }
    // Not by means that throw when nobody can read it any more: the terminal may have gone.
    text += '\n';
    if (!s.quiet) std::fputs(text.c_str(), stderr);
    if (s.file) {
        std::fputs(text.c_str(), s.file);
        std::fflush(s.file);
    }
    text.pop_back();
    auto listener = s.listener;
    guard.unlock();  // who logs in there would wait for ever
    if (listener) (*listener)(level, text);
}

void Log::Write(Level level, fmt::string_view text, fmt::format_args values) { Write(level, std::string_view(fmt::vformat(text, values))); }

std::vector<std::string> Log::Find(std::string_view text) {
    State& s = Get();
    std::lock_guard guard(s.lock);
    std::vector<std::string> found;
    for (const auto& line : s.lines)
        if (line.find(text) != std::string::npos) found.push_back(line);
    return found;
}

void Log::Clear() {
    State& s = Get();
    std::lock_guard guard(s.lock);
    s.lines.clear();
    s.repeats.clear();
}

void Log::SetFile(const std::string& path) {
    State& s = Get();
    std::lock_guard guard(s.lock);
    if (s.file) std::fclose(s.file);
    s.file = path.empty() ? nullptr : std::fopen(path.c_str(), "w");
    if (!s.file) return;
    // What was said before is part of the story.
    for (const std::string& line : s.lines) std::fputs((line + '\n').c_str(), s.file);
    std::fflush(s.file);
}

void Log::SetQuiet(bool quiet) { Get().quiet = quiet; }

#include "BenchGame.h"

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/time/Clock.h"

bool HasContent(benchmark::State& state) {
    if (std::filesystem::exists("build/content/index")) return true;
    state.SkipWithError("build the content first: ./play");
    return false;
}

GameSettings InMemory() {
    GameSettings settings;
    settings.content = "build/content";
    settings.store = KeyValueStore::InMemory();
    settings.hasTutorials = false;
    return settings;
}

std::unique_ptr<Game> StartInHarbour() {
    auto game = std::make_unique<Game>(InMemory());
    while (!game->HasEnteredChapter() && Clock::Now() < 60) Engine::Step(1.0 / 60);
    return game;
}

double MillisecondsSince(Time::time_point start) { return std::chrono::duration<double, std::milli>(Time::now() - start).count(); }

double LongestFrame() {
    double longest = 0;
    for (int i = 0; i < 600; ++i) {
        auto start = Time::now();
        Engine::Step(1.0 / 60);
        longest = std::max(longest, MillisecondsSince(start));
    }
    return longest;
}

double Median(std::vector<double> values) {
    std::sort(values.begin(), values.end());
    return values.empty() ? 0 : values[values.size() / 2];
}

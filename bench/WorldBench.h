#pragma once
// The goals of a fully built event world: a frame without drawing, a frame drawn by the processor alone, the frame in which its scene is
// built, and its panels. One static object adds them to the table of goals:
//
//     static const WorldBench park{{.name = "the theme park with 240 guests", .type = GameType::LegoLand, .grow = [] { GrowPark(100); }}};
#include <benchmark/benchmark.h>

#include <functional>
#include <list>
#include <string>

#include "Goal.h"
#include "framework/AppStatic.h"

class WorldBench {
public:
    struct View {
        const char* name;
        void (*show)();
    };
    struct World {
        const char* name;  // in the table of goals
        GameType type;
        void (*grow)();                   // builds up the world; called after the player has entered it
        float minutes = 5;                // game minutes before the measurement, in which all visitors arrive
        std::vector<View> views;          // other views, each drawn in a benchmark of its own
        std::vector<std::string> panels;  // the slowest of these has to open within 2 ms
    };
    explicit WorldBench(World world);
    WorldBench(const WorldBench&) = delete;

private:
    using Measure = std::function<void(benchmark::State&)>;
    void Add(const std::string& work, const char* benchmark, Measure measure, int turns, const char* counter, const char* unit, double reach);
    void Fill() const;
    void Frame(benchmark::State& state) const;
    void Draw(benchmark::State& state, void (*show)()) const;
    void Play(benchmark::State& state) const;
    void Load(benchmark::State& state) const;
    void OpenPanels(benchmark::State& state) const;
    World world_;
    std::list<std::string> words_;  // texts that the goals point to
    std::list<Goal> goals_;
};

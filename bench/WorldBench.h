#pragma once
// What a world beside the harbour has to reach once all of it stands: a frame without drawing, the same drawn by the processor alone,
// the frame in which its scene is built, and its panels. Its goals join the others by one object:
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
        const char* name;                 // as the table of goals says it
        GameType type;
        void (*grow)();                   // once he is there
        float minutes = 5;                // until all who come are there
        std::vector<View> views;          // other places that are drawn
        std::vector<std::string> panels;  // each has to be there at once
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
    std::list<std::string> words_;  // the goals point at them
    std::list<Goal> goals_;
};

#pragma once
// What a world beside the harbour has to reach once all of it stands: a frame without drawing, the same drawn by the processor alone, the
// frame in which its scene is built, and its panels. Its goals join the others by one object:
//
//     static const WorldBench park{{.name = "the theme park with 240 guests", .type = GameType::LegoLand, .grow = [] { GrowPark(100); }}};
#include <list>
#include <string>
#include <vector>

#include "Goal.h"
#include "framework/AppStatic.h"

class WorldBench {
public:
    struct World {
        const char* name;        // as the table of goals says it
        GameType type;
        void (*grow)();          // once he is there
        float minutes = 5;       // until all who come are there
        std::vector<std::string> panels = {};
        struct View {
            const char* name = nullptr;
            void (*show)() = nullptr;
        } view = {};             // a second place of his, drawn too
    };
    explicit WorldBench(World world);
    WorldBench(const WorldBench&) = delete;

private:
    void Add(const char* what, const std::string& benchmark, const char* counter, const char* unit, double reach);
    World world_;
    std::list<std::string> words_;  // the goals point at them
    std::list<Goal> goals_;
};

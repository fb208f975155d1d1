// The aquarium late in its week: eight halls with all their animals, and 208 guests who take turns.
#include "../tools/player/GrownAquarium.h"
#include "engine/Engine.h"
#include "Goal.h"
#include "Stage.h"

namespace {
const WorldStage aquarium{GameType::Aquarium, [] { GrowAquarium(150); }};
void FrameOfAquarium(benchmark::State& state) { aquarium.Frame(state); }
void DrawHalls(benchmark::State& state) { aquarium.Draw(state); }
void DrawRing(benchmark::State& state) {
    aquarium.Draw(state, [] {
        AquariumSystem::Inst().OpenDiceBoard();
        Engine::Run(2);
    });
}
void LoadAquarium(benchmark::State& state) { aquarium.Load(state); }
void AquariumPanels(benchmark::State& state) { aquarium.Panels(state, {"AquariumBuildingPanel", "BattlePassPanel", "AquariumTaskPanel", "MonopolyPanel"}); }

BENCHMARK(FrameOfAquarium)->Unit(benchmark::kMicrosecond)->Iterations(6000);
BENCHMARK(DrawHalls)->Unit(benchmark::kMillisecond)->Iterations(100);
BENCHMARK(DrawRing)->Unit(benchmark::kMillisecond)->Iterations(100);
BENCHMARK(LoadAquarium)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(AquariumPanels)->Unit(benchmark::kMillisecond)->Iterations(5);

const Goal goals[] = {
    Goal{{.work = "the aquarium with eight halls and 208 guests, without drawing, a frame", .benchmark = "FrameOfAquarium/iterations:6000", .unit = "µs", .reach = 600}},
    Goal{{.work = "its halls drawn at 720 x 1280 by the processor alone, median", .benchmark = "DrawHalls/iterations:100", .counter = "median", .unit = "ms", .reach = 16}},
    Goal{{.work = "its dice board, median", .benchmark = "DrawRing/iterations:100", .counter = "median", .unit = "ms", .reach = 16}},
    Goal{{.work = "the frame in which the aquarium is built, median", .benchmark = "LoadAquarium/iterations:5", .counter = "median", .unit = "ms", .reach = 600}},
    Goal{{.work = "its slowest panel, from tap to laid out, median", .benchmark = "AquariumPanels/iterations:5", .counter = "slowest", .unit = "ms", .reach = 2}},
};
}  // namespace

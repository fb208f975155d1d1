// What the interface asks for all the time: everything that a late player earns.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "engine/Engine.h"
#include "engine/storage/KeyValueStore.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static void AllIncomesOfTheLastChapter(benchmark::State& state) {
    if (!std::filesystem::exists("build/content/index")) return state.SkipWithError("build the content first: ./play");
    GameSettings settings;
    settings.content = "build/content";
    settings.store = KeyValueStore::InMemory();
    Game game(settings);
    Engine::Run(1);
    PlayerModel& player = *DataStatic::player();
    while (player.GetNextNormalChapter()) {
        player.ChangeChapter();
        player.WorldIsReady();
    }
    for (MachineModel* machine : player.GetCurrentNormalChapter()->GetAllMachine()) {
        machine->SetUnlocked(true);
        machine->SetIncomeLv(400);
        machine->SetSpeedLv(50);
        machine->Manager()->SetUsedCardNum(1);
        machine->Manager()->SetLv(10);
    }
    for (auto _ : state) benchmark::DoNotOptimize(player.GetAllMachineIncomePerMin());
    state.SetLabel(player.GetAllMachineIncomePerMin().ToString());
}
BENCHMARK(AllIncomesOfTheLastChapter)->Unit(benchmark::kMicrosecond);

// The town with all eight houses at high levels, its centre at level 2, and all its people.
#include "WorldBench.h"

#include "events/town/TownModel.h"

static const WorldBench town{{
    .name = "the town with all its houses and people",
    .type = GameType::Town,
    .grow = [] {
        TownModel::Current().SetLv(2);
        for (const auto& house : TownModel::Current().GetAllBuildingModels()) house->SetLevel(60);
    },
    .panels = {"TownBuildingPanel", "TownBuildingsFullPanel", "BattlePassPanel", "TownRevenueBuffPanel"},
}};

#include "models/Surplus.h"

#include <numeric>

#include "data/records/PlayerInfo.h"
#include "data/records/TownInfo.h"
#include "data/tables/DicStatic.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"

int Surplus::CardsNeeded(const ManagerModel& manager) {
    const std::vector<int>& levels = DicStatic::GetManagerDataById(manager.GetId())->UpgradeCard;
    return std::max(std::accumulate(levels.begin(), levels.end(), 0) - manager.GetUnusedCardNum() - manager.GetusedCardNum(), 0);
}

// EvolveCost[0] pieces are needed to build the house, and EvolveCost[i + 1] to upgrade it from level EvolveLv[i].
int Surplus::PiecesNeeded(int building) {
    const TownBuildingData* row = DicStatic::GetTownBuildingData(building);
    if (!row) return 0;
    int level = 0, needed = 0;
    for (const TownInfo& town : DataStatic::player()->Info().townInfos)
        for (const TownBuildingInfo& house : town.buildingInfos)
            if (house.id == building) {
                level = house.lv;
                needed = -house.piece;
            }
    size_t step = level == 0 ? 0 : size_t(std::ranges::lower_bound(row->EvolveLv, level) - row->EvolveLv.begin()) + 1;
    for (; step < row->EvolveCost.size(); ++step) needed += row->EvolveCost[step];
    return std::max(needed, 0);
}

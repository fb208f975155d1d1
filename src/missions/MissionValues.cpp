#include "missions/MissionValues.h"

#include "missions/MissionModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"

using Type = eMissionType;
using Child = eMissionChildType;

// Chooses the value that a mission of this type compares with its target.
static std::optional<int> Choose(Type type, int income, bool isUnlocked, int speed) {
    switch (type) {
        case Type::UpGrade: return income;
        case Type::UnLock: return isUnlocked;
        case Type::UpGradeSecond: return speed;
        default: return std::nullopt;
    }
}

static std::optional<int> OfManagers(Type type, int id) {
    auto managers = Player().GetAllManager();
    if (type == Type::UnLock) return int(std::count_if(managers.begin(), managers.end(), [](ManagerModel* manager) { return manager->IsUnlocked(); }));
    if (type != Type::UpGrade) return std::nullopt;
    int level = 0;
    for (ManagerModel* manager : managers)
        if (id == -1 || manager->GetId() == id) level = std::max(level, manager->GetLv());
    return level;
}

// `room`: index of the market's line. If it is -1, the mission accepts any line, so the best one counts.
static std::optional<int> OfMarket(Type type, MarketModel& market, int room) {
    const MarketInfo& info = market.GetInfo();
    auto level = [room](const std::vector<int>& levels) -> std::optional<int> {
        if (room < 0 && !levels.empty()) return std::ranges::max(levels);
        return size_t(room) < levels.size() ? std::optional(levels[size_t(room)]) : std::nullopt;
    };
    if (type == Type::UpGrade) return level(info.profitLv);
    return type == Type::UpGradeSecond ? level(info.CapacityLvList) : std::nullopt;
}

// If `id` is below 1, the mission accepts any bench, so the best one counts.
static std::optional<int> OfBenches(Type type, int id) {
    std::optional<int> best;
    if (type == Type::UnLock) return best;
    for (const auto& bench : Player().GetRestaurantModel()->GetAllBenchModel())
        if (id < 1 || bench->GetId() == id) best = std::max(best, Choose(type, bench->GetCurrentIncomeLv(), false, bench->GetCurrentSpeedLv()));
    return best;
}

int BenchOf(const MissionModel& mission) { return std::max(mission.ExtParam(), 1); }

std::optional<int> ReachedValue(const MissionModel& mission) {
    Type type = mission.MissionType();
    int id = mission.ExtParam();
    switch (mission.MissionChildType()) {
        case Child::Machine:
            // Ignore the levels of a machine that isn't built.
            if (MachineModel* machine = Player().GetMachineById(id); machine && (machine->IsUnlocked() || type == Type::UnLock))
                return Choose(type, machine->GetCurrentIncomeLv(), machine->IsUnlocked(), machine->GetCurrentSpeedLv());
            return std::nullopt;
        case Child::Wharf:
            if (WharfModel* wharf = Player().GetWharfById(id)) return Choose(type, wharf->GetAmountLv(), wharf->IsUnlock(), wharf->GetSpeedLv());
            return std::nullopt;
        case Child::Manager: return OfManagers(type, id);
        case Child::Map: return type == Type::UnLock ? std::optional<int>(Player().GetCurrentChapterUseIndex() >= id) : std::nullopt;
        case Child::ClaimGemReward: return type == Type::Daily ? std::optional(DataStatic::playerRecord()->GetTodayWatchADCount()) : std::nullopt;
        case Child::Room:
            if (MarketRoomModel* room = Player().GetMarketModel()->GetMarketRoomModelById(id); room && type != Type::UnLock)
                return Choose(type, room->GetCurrentBuyNumLv(), false, room->GetCurrentRefreshTimeLv());
            return std::nullopt;
        case Child::MarketUpgrade: return OfMarket(type, *Player().GetMarketModel(), id);
        case Child::MarketComplete: return Player().GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock;
        case Child::RestaurantUpgrade:
            return OfBenches(type, id);
        default: return std::nullopt;
    }
}

#include "events/sailing/SailingAdventureModel.h"

#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/records/PlayerInfo.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

SailingAdventureInfo& SailingAdventureModel::Info() { return DataStatic::player()->Info().sailingAdventureInfo; }

// ---------------------------------------------------------------- the ship
static constexpr int MaxManagerCountSet[] = {6, 8, 10}, DailyManagerMaxRewardSet[] = {300, 400, 500};

int SailingAdventureModel::GetLv() const { return std::clamp(Info().lv, 1, MAXLEVEL); }
void SailingAdventureModel::SetLv(int value) {
    Info().lv = std::clamp(value, 1, MAXLEVEL);
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}
int SailingAdventureModel::MaxManagerCount() const { return MaxManagerCountSet[GetLv() - 1]; }
int SailingAdventureModel::DailyManagerMaxReward() const { return DailyManagerMaxRewardSet[GetLv() - 1]; }
int SailingAdventureModel::NextDailyManagerMaxReward() const { return DailyManagerMaxRewardSet[std::min(GetLv(), MAXLEVEL - 1)]; }

void SailingAdventureModel::SetEventPoints(int value, bool directRefreshValue) {
    Info().eventPoints = value;
    if (directRefreshValue) EvtDispatcher::Trigger(Events::OnUpdateUI);
}

// ---------------------------------------------------------------- who sails
std::vector<ManagerModel*> SailingAdventureModel::GetManagerList() const {
    std::vector<ManagerModel*> places;
    for (int id : Info().workedManager)
        if (ManagerModel* manager = DataStatic::player()->GetManagerById(id)) places.push_back(manager);
    places.resize(size_t(MaxManagerCount()));
    return places;
}

void SailingAdventureModel::UpdateManagerList(const std::vector<ManagerModel*>& managers) {
    std::vector<int>& ids = Info().workedManager;
    ids.clear();
    for (const ManagerModel* manager : managers) ids.push_back(manager->GetId());
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}

int SailingAdventureModel::GetEventPointRewardByManager(const ManagerModel& manager) {
    int star = manager.GetStar(), lv = manager.GetLv();
    if (star < 0 || star > 3 || lv < 1) return 0;
    int rank = lv < 2 ? 0 : lv < 5 ? 1 : lv < 9 ? 2 : 3;
    return 1 << (star + rank);
}

int SailingAdventureModel::EventPointRewardPerMin() const {
    int all = 0;
    for (const ManagerModel* manager : GetManagerList())
        if (manager) all += GetEventPointRewardByManager(*manager);
    return all;
}

void SailingAdventureModel::UpdateCurrentManagerReward() {
    int gain = std::clamp(DailyManagerMaxReward() - GetCurrentManagerReward(), 0, EventPointRewardPerMin());
    Info().managerRewardPoint += gain;
    SetEventPoints(GetEventPoints() + gain, false);
}

// A clock that was set back brings no second yesterday.
bool SailingAdventureModel::SignIn() {
    DateTime now = TimeUtils::GetDateTime();
    auto last = DateTime::Parse(Info().lastLogOnTime);
    if (last && last->Date() >= now.Date()) return false;
    Info().lastLogOnTime = now.ToText();
    Info().managerRewardPoint = 0;
    return true;
}

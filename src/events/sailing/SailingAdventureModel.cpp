#include "events/sailing/SailingAdventureModel.h"

#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/DicStatic.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"

SailingAdventureInfo& SailingAdventureModel::Info() { return DataStatic::player()->Info().sailingAdventureInfo; }

SailingAdventureModel::SailingAdventureModel() {
    for (const ActivityMissionData& row : DicStatic::Rows<ActivityMissionData>()) m_sailingMissions.push_back(std::make_shared<SailingMissionModel>(row));
    for (const ActivityEventData& row : DicStatic::Rows<ActivityEventData>()) m_eventModels.push_back(std::make_unique<SailingEventModel>(row));
}

void SailingAdventureModel::UpdateInfo() {
    std::erase_if(Info().workedManager, [](int id) { return !DataStatic::player()->GetManagerById(id); });
    UpdateSignOnTime();
    UpdatePerMinRewardPoint();
    UpdateAllEventState();
}

void SailingAdventureModel::Reset() {
    Info().resetEvent = true;
    Info().Reset();
    UpdateInfo();
}

// ---------------------------------------------------------------- the event's days
void SailingAdventureModel::UpdateSignOnTime() { LastSignOnTime = DateTime::Parse(Info().lastLogOnTime).value_or(DateTime()); }

bool SailingAdventureModel::CanSignIn() const { return SailingAdventureSystem::Inst().EventCheck() && PlayerRecordModel::IsEarlierDay(LastSignOnTime); }

bool SailingAdventureModel::SignIn() {
    if (!CanSignIn()) return false;
    Info().lastLogOnTime = TimeUtils::GetDateTime().ToText();
    Info().managerRewardPoint = 0;
    UpdateSignOnTime();
    return true;
}

bool SailingAdventureModel::CanEnterOtherAdventure() const {
    constexpr int Pause = 5;
    SailingAdventureSystem& system = SailingAdventureSystem::Inst();
    return system.GetEventSystemState() == EventSystemState::Closed && system.EventEndTime().AddDays(system.EventRewardDays() + Pause) < TimeUtils::GetDateTime();
}

// ---------------------------------------------------------------- the ship
static constexpr int MaxManagerCountSet[] = {6, 8, 10}, DailyManagerMaxRewardSet[] = {300, 400, 500};

int SailingAdventureModel::GetLv() const { return std::clamp(Info().lv, 1, MAXLEVEL); }
void SailingAdventureModel::SetLv(int value) { Info().lv = std::clamp(value, 1, MAXLEVEL); }
int SailingAdventureModel::MaxManagerCount() const { return MaxManagerCountSet[GetLv() - 1]; }
int SailingAdventureModel::DailyManagerMaxReward() const { return DailyManagerMaxRewardSet[GetLv() - 1]; }
int SailingAdventureModel::NextDailyManagerMaxReward() const { return DailyManagerMaxRewardSet[std::min(GetLv(), MAXLEVEL - 1)]; }

void SailingAdventureModel::SetEventPoints(int value, bool directRefreshValue) {
    Info().eventPoints = value;
    if (directRefreshValue) EvtDispatcher::Trigger(Events::OnUpdateUI);
}

// ---------------------------------------------------------------- the managers on the ship
void SailingAdventureModel::UpdateManagerList(const std::vector<int>& managerList) {
    Info().workedManager = managerList;
    UpdatePerMinRewardPoint();
}

int SailingAdventureModel::GetEventPointRewardByManager(const ManagerModel& manager) {
    int star = manager.GetStar(), lv = manager.GetLv();
    if (star < 0 || star > 3 || lv < 1) return 0;
    int rank = lv < 2 ? 0 : lv < 5 ? 1 : lv < 9 ? 2 : 3;
    return 1 << (star + rank);
}

void SailingAdventureModel::UpdatePerMinRewardPoint() {
    EventPointRewardPerMin = 0;
    for (int id : GetManagerList())
        if (const ManagerModel* manager = DataStatic::player()->GetManagerById(id)) EventPointRewardPerMin += GetEventPointRewardByManager(*manager);
}

void SailingAdventureModel::UpdateCurrentManagerReward() {
    int gain = std::clamp(DailyManagerMaxReward() - GetCurrentManagerReward(), 0, EventPointRewardPerMin);
    Info().managerRewardPoint += gain;
    SetEventPoints(GetEventPoints() + gain, false);
}

// ---------------------------------------------------------------- places and missions
void SailingAdventureModel::UpdateAllEventState() {
    if (!SailingAdventureSystem::Inst().IsInited()) return;
    for (const auto& place : m_eventModels) place->UpdateState();
}
bool SailingAdventureModel::IsAllEventFinish() const {
    return std::ranges::all_of(m_eventModels, [](const auto& place) { return place->CurrentState() == SailingEventState::Complete; });
}
bool SailingAdventureModel::IsHaveEventReady() const {
    return std::ranges::any_of(m_eventModels, [](const auto& place) { return place->CurrentState() == SailingEventState::Ready; });
}
bool SailingAdventureModel::HaveGetRewardMission() const {
    return std::ranges::any_of(m_sailingMissions, [](const auto& mission) { return mission->CanGetReward(); });
}

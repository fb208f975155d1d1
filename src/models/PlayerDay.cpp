// The player's temporary bonuses, missions, achievements, and the start of a new day.
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/records/TownInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/records/StoredRecord.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"

// ---------------------------------------------------------------- temporary bonuses
BuffInfo* PlayerModel::GetBuffByType(BuffType btype) {
    auto found = std::find_if(info->buffs.begin(), info->buffs.end(), [&](const BuffInfo& buff) { return buff.BuffType == int(btype); });
    return found == info->buffs.end() ? nullptr : &*found;
}
bool PlayerModel::IsLive(BuffType type) {
    BuffInfo* buff = GetBuffByType(type);
    return buff && !buff->IsOutOfTime();
}
void PlayerModel::AddBuff(BuffInfo buffInfo, bool isAddBuffTimes) {
    std::erase_if(info->buffs, [&](const BuffInfo& buff) { return buff.BuffType == buffInfo.BuffType; });
    if (isAddBuffTimes) AddBuffTimes(BuffType(buffInfo.BuffType));
    info->buffs.push_back(buffInfo);
    EvtDispatcher::Trigger(Events::UpdateBuffInfo);
}
static int* BuffTimes(BuffType type) {
    switch (type) {
        case BuffType::Default: return nullptr;
        case BuffType::Accel: return &AppStatic().AccelBuffTimes;
        case BuffType::Double: return &AppStatic().DoubleBuffTimes;
    }
    return nullptr;
}
void PlayerModel::AddBuffTimes(BuffType type) {
    if (int* times = BuffTimes(type)) *times = *times >= 1 ? -1 : *times + 1;
}
int PlayerModel::ReturnBuffTimes(BuffType type) {
    int* times = BuffTimes(type);
    if (!times) return -1;
    if (!IsLive(type)) *times = -1;
    return *times;
}

// ---------------------------------------------------------------- missions
void PlayerModel::UpdateMissionInfo(int missionId, int value, bool isGet) {
    for (MissionInfo& mission : GetNowMissionInfos()) {
        if (mission.MissionId != missionId) continue;
        mission.IsGet = isGet;
        mission.Value = value;
        return EvtDispatcher::Trigger(Events::UpdateMission);
    }
}
DateTime PlayerModel::GetMissionOpenTime(int missionId) {
    for (const MissionTrackInfo& track : GetCurrentNormalChapter()->GetMissionTracks())
        if (track.MissionId == missionId && !track.OpenTime.empty()) return TimeUtils::GetDateTime(track.OpenTime);
    return TimeUtils::GetDateTime();
}
bool PlayerModel::CanAddMissionTrackInfo(int missionId) {
    size_t before = GetCurrentNormalChapter()->GetMissionTracks().size();
    GetCurrentNormalChapter()->AddMissionTrackInfo(missionId);
    return GetCurrentNormalChapter()->GetMissionTracks().size() > before;
}

// ---------------------------------------------------------------- new day
struct DayInfo {
    std::string begun;  // local time; if this was before today, a new day starts
    FIELDS(begun)
    void InitDefault() {}
};
static const StoredRecord<DayInfo> day;

void PlayerModel::RefreshDailyTask() {
    GetCurrentNormalChapter()->ResetFixedBoxNum();
    Service<IShop>().RefreshDaily();
    Service<IShop>().ChangeDiscountedType(0, false);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
}
// Starts a new day exactly once, even if the game was restarted in between. Waits for the end of a tutorial, because a new day replaces the
// shop's offers to which the town's tutorial leads.
void PlayerModel::CheckRefreshDailyTask() {
    if (Service<ITutorials>().IsPanelOpen()) return;
    std::string& begun = day.Live().begun;
    bool isFirstLook = begun.empty();
    if (isFirstLook) begun = DataStatic::playerRecord()->Info().lastLeaveGameDate;
    bool isNew = !begun.empty() && PlayerRecordModel::IsEarlierDay(TimeUtils::GetDateTime(begun));
    if (!isNew && !isFirstLook) return;
    begun = TimeUtils::GetDateTimeStr();
    if (isNew) RefreshDailyTask();
    Save();
}

// ---------------------------------------------------------------- achievements
void PlayerModel::UpdateAchievements(const std::vector<std::shared_ptr<IServiceAchievement>>& achs) {
    _achiIds.clear();
    for (const auto& service : achs) {
        try {
            AchievementModel model(service);
            if (model.HasData()) _achiIds[model.Type()].push_back(std::move(model));
        } catch (...) {
            LogFailure("reading an achievement");
        }
    }
}
void PlayerModel::CheckAchievements() {
    if (_achiIds.empty()) return;
    DataStatic::playerRecord()->SetCheckAchievement(false);
    for (const auto& [type, models] : _achiIds) CheckAchiByAchiType(type);
}
void PlayerModel::CheckAchiByAchiType(AchievementType type) {
    if (_achiIds.empty()) return;
    auto models = _achiIds.find(type);
    if (models == _achiIds.end()) return DebugLog("{} is Null!!", EnumName(type));
    for (AchievementModel& model : models->second)
        if (!model.IsCompleted()) model.ReportProgress(model.GetProgress(AchievementValue(type, model.ExtraId())), [](bool) {});
}

void PlayerModel::CheckAchievement(int id, double progress) {
    for (auto& [type, models] : _achiIds) {
        auto found = std::find_if(models.begin(), models.end(), [&](const AchievementModel& model) { return model.Id() == id; });
        if (found == models.end()) continue;
        found->ReportProgress(progress, [model = *found](bool isReported) {
            Log::Info("[{}] {} /{}", isReported ? "True" : "False", model.AchievementID(), model.ToString());
        });
    }
}
void PlayerModel::LogAchievements() const {
    for (const auto& [type, models] : _achiIds)
        for (const AchievementModel& model : models) Log::Info("{}", model.ToString());
}

int PlayerModel::AchievementValue(AchievementType type, int extraId) {
    using A = AchievementType;
    auto done = [](bool is) { return is ? 1 : -1; };
    switch (type) {
        case A::NewerGuide: return done(Service<ITutorials>().HasFinishNewerTutorial());
        case A::PlayActivity: return Service<ITutorials>().StartedEventTutorials();
        case A::CompleteOrder: return DataStatic::playerRecord()->GetOrderFinishedNum();
        case A::ConsumeProduct: return DataStatic::playerRecord()->GetSoldFoodNum();
        case A::UpGrade: {
            int highest = -1;
            for (MachineModel* machine : GetMachinesByType(eMachineType(extraId))) highest = std::max(highest, machine->GetCurrentIncomeLv());
            return highest;
        }
        case A::GetManager: return int(Managers([](ManagerModel& m) { return m.IsUnlocked(); }).size());
        case A::Chapter: return GetCurrentNormalChapter()->GetId();
        case A::Market: return done(GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock);
        case A::Restaurant: return done(GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock);
        case A::Town: return done(Service<ITutorials>().HasFinishTownTutorial());
        case A::TownBuilding: {
            TownInfo* town = GetTownInfo(AppStatic().TownId >= 0 ? AppStatic().TownId : AppStatic().DefaultTownId);
            auto isLocked = [](const TownBuildingInfo& building) { return building.lv == 0; };
            return done(town && std::none_of(town->buildingInfos.begin(), town->buildingInfos.end(), isLocked));
        }
        default: return -1;
    }
}

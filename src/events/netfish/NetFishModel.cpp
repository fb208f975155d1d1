#include "events/netfish/NetFishModel.h"

#include "core/ExpansionMethod.h"
#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"

NetFishRecordInfo& NetFishModel::EntryOf(std::vector<NetFishRecordInfo>& fish, int id) {
    auto found = std::ranges::find(fish, id, &NetFishRecordInfo::id);
    return found == fish.end() ? fish.emplace_back(id, 0) : *found;
}
int NetFishModel::CountOf(const std::vector<NetFishRecordInfo>& fish, int id) {
    auto found = std::ranges::find(fish, id, &NetFishRecordInfo::id);
    return found == fish.end() ? 0 : found->caught;
}

NetFishModel::NetFishModel() {
    for (const FishingMissionData& row : DicStatic::GetAllNetFishingMissionDatas()) {
        NetFishingMissionModel mission;
        mission.Initialize(row);
        (mission.IsSpecial() ? _specialMission : _missions).push_back(mission);
    }
    for (const NetFishingUpgradeModel& upgrade : _fishManagerModel.GetNetFishingUpgradeModels())
        _increaseSaveModel.push_back(std::make_unique<NetFishingIncreaseSaveModel>(upgrade));
}

void NetFishModel::Initialize(NetFishInfo& data) {
    ModelTemplate::Initialize(data);
    for (const auto& upgrade : _increaseSaveModel) upgrade->Initialize(data);
    for (const FishingFishData& row : DicStatic::GetAllNetFishingFishDatas()) EntryOf(data.records, row.Id);
    if (std::exchange(data.isRoundOpen, false)) ++data.ticket;
}

// ---------------------------------------------------------------- catches
void NetFishModel::AddFishRecord(const std::vector<NetFishRecordInfo>& recordInfos) {
    for (const NetFishRecordInfo& fish : recordInfos) {
        EntryOf(Data->records, fish.id).caught += fish.caught;
        int& highest = EntryOf(Data->highestRecords, fish.id).caught;
        highest = std::max(highest, fish.caught);
    }
}
int NetFishModel::GetFishRecord(int fishId) const { return CountOf(Data->records, fishId); }
int NetFishModel::GetHighestFishRecord(int fishId) const { return CountOf(Data->highestRecords, fishId); }

void NetFishModel::SetFishUnlock(int fishId) {
    int& caught = EntryOf(Data->records, fishId).caught;
    caught = std::max(caught, 1);
    DataStatic::player()->Save();
}

int NetFishModel::GetScore(const std::vector<NetFishRecordInfo>& fish, std::vector<const NetFishingMissionModel*>& finishedMission) {
    finishedMission.clear();
    int total = 0;
    auto count = [&](const NetFishingMissionModel& mission, int score) {
        if (score < 1) return;
        finishedMission.push_back(&mission);
        total += score;
    };
    for (const NetFishRecordInfo& species : fish)
        for (const NetFishingMissionModel& mission : _missions)
            if (mission.TargetFishId() == species.id) count(mission, mission.GetScore(species.caught, GetHighestFishRecord(species.id)));
    for (const NetFishingMissionModel& mission : _specialMission) count(mission, mission.GetScore(total, 0));
    AddFishRecord(fish);
    Data->isRoundOpen = false;
    OnScoreSettle();
    return total;
}

// ---------------------------------------------------------------- the next fish
NetFishModel::RewardType NetFishModel::GetRewardType() { return _fishManagerModel.GetRewardType(DataStatic::player()->GetNetFishLucky()); }
const NetFishingFishOddsModel::Weights& NetFishModel::GetNetFishingProbability() {
    return _fishManagerModel.GetNetFishingProbability(DataStatic::player()->GetNetFishLucky());
}

int NetFishModel::PearlsOf(int minutes) {
    constexpr float SpawnGap = 1.2f, CaughtShare = 0.01f;
    float pearls = ExpansionMethod::Find(GetNetFishingProbability(), [](const auto& kind) { return kind.first == RewardType::Pearl; }).second;
    float swimBy = float(minutes) * 60 / (SpawnGap / GetFishGenerateSpeed());
    return std::max(int(GetPearlValue() * (pearls * swimBy * CaughtShare)), 1);
}

int NetFishModel::PearlsForVideo() const { return int(std::ceil(Const::VipNetFishPearlADRewardCount * GetPearlValue())); }

// ---------------------------------------------------------------- the fish book
bool NetFishModel::IsGetFishCollectReward(int fishId) const { return ExpansionMethod::Contain(Data->fishCollectRewardList, fishId); }
void NetFishModel::SetFishCollectReward(int fishId) {
    if (!IsGetFishCollectReward(fishId)) Data->fishCollectRewardList.push_back(fishId);
}
std::string NetFishModel::GetLocalizationNetFishName(int fishId) const { return Localized("NetFishName_" + GetNetFishName(fishId)); }

// ---------------------------------------------------------------- the oyster
bool NetFishModel::CanGetPearlOyster() const {
    const std::string& last = Data->lastPearlOysterTime;
    return last.empty() || PlayerRecordModel::IsEarlierDay(TimeUtils::GetDateTime(last));
}
void NetFishModel::SetLastPearlOysterTime() { Data->lastPearlOysterTime = TimeUtils::GetDateTimeStr(); }

#include "events/shared/EventMission.h"

#include <charconv>

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/PropInfo.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"

// `line` is written as "2_5": the fifth mission of the second line.
EventMission::Rules EventMission::Rules::Make(int id, const std::string& line, int goal, int building, const std::string& target, const std::string& reward) {
    int number = 0, place = 0;
    const char* end = line.data() + line.size();
    if (auto read = std::from_chars(line.data(), end, number); read.ptr != end) std::from_chars(read.ptr + 1, end, place);
    return {id, MissionUpdateType(number), place, MissionTargetType(goal), building, NumberUtils::ParseBigInteger(target), RewardItem::GetRewardItem(reward)};
}

// ---------------------------------------------------------------- progress
static bool IsCounted(MissionTargetType goal) { return goal == MissionTargetType::GetMoney || goal == MissionTargetType::UseDice; }

BigInteger EventMission::Reached() const {
    switch (rules_.goal) {
        case MissionTargetType::UnlockBuilding: return BuildingLevel(rules_.building) > 0 ? 1 : 0;
        case MissionTargetType::UpgradeBuilding: return BuildingLevel(rules_.building);
        case MissionTargetType::ManagerLevel: {
            int levels = 0;
            for (ManagerModel* manager : DataStatic::player()->GetManagerByGameType(world_.type)) levels += manager->GetLv();
            return levels;
        }
        default: return NumberUtils::ParseBigInteger(Record().currentProgress);
    }
}

// After the last day only saved progress counts, not levels that are reached later.
BigInteger EventMission::CurrentValue() const {
    BigInteger value = IsPast() ? NumberUtils::ParseBigInteger(Record().currentProgress) : Reached();
    return world_.canExceedTarget ? value : std::min(value, rules_.target);
}
void EventMission::CheckCurrentProgress() {
    if (!IsPast()) Record().currentProgress = NumberUtils::ToInvariantString(Reached());
}

MissionState EventMission::GetMissionState() const {
    if (Record().getReward) return MissionState::Finish;
    return CurrentValue() >= rules_.target ? MissionState::Ready : MissionState::NotReady;
}

void EventMission::CheckProgress() {
    CheckCurrentProgress();
    canSendEvent = GetMissionState() == MissionState::NotReady;
}

void EventMission::UpdateMission(const BigInteger& value) {
    CheckCurrentProgress();
    bool isHeld = Waits() && before_ && before_->rules_.line == rules_.line && !before_->IsFinish();
    if (isHeld || GetMissionState() == MissionState::Finish) return;
    if (IsCounted(rules_.goal) && GetMissionState() == MissionState::NotReady) Record().currentProgress = NumberUtils::ToInvariantString(CurrentValue() + value);
    OnUpdateProgress();
    Notify();
}
void EventMission::UpdateMission(const BigInteger& value, int building) {
    if (building == rules_.building) UpdateMission(value);
}

void EventMission::Notify() {
    if (!CanGetReward() || !std::exchange(canSendEvent, false)) return;
    EvtDispatcher::Trigger(Events::OnAquariumTaskComplete, {rules_.id});
}

void EventMission::OnFinishMission() {
    if (!CanGetReward()) return;
    Record().getReward = true;
    Service<IAnalytics>().EventOfDay(fmt::format("Act_{}_Mission_{}", world_.name, rules_.id));
    DataStatic::player()->AddProp(Reward(), true);
    DataStatic::player()->Save();
}

std::vector<PropInfo> EventMission::ClaimAll(const std::vector<EventMission*>& missions) {
    std::vector<PropInfo> claimed;
    for (EventMission* mission : missions) {
        if (!mission->CanGetReward()) continue;
        claimed.push_back(mission->Reward());
        mission->OnFinishMission();
    }
    return claimed;
}

// ---------------------------------------------------------------- display
float EventMission::GetProgress() const { return std::clamp(NumberUtils::Quotient(CurrentValue(), rules_.target), 0.0f, 1.0f); }
std::string EventMission::GetProgressStr() const { return StringUtils::GetNumStr(CurrentValue()) + "/" + StringUtils::GetNumStr(rules_.target); }
std::string EventMission::GetBuildingName() const { return Localized(world_.buildingName + std::to_string(rules_.building)); }
PropInfo EventMission::Reward() const {
    RewardItem reward = rules_.reward;
    return reward.GetPropInfo();
}

int EventMission::GetRewardPropId() const { return Reward().PropId; }
std::string EventMission::GetRewardStr() const { return StringUtils::GetNumStr(Reward().GetBigPropNum()); }

std::string EventMission::GetTaskDescribe() const {
    std::string text = Localized(fmt::format("{}_Mission_{}", world_.name, EnumName(rules_.goal))), target = StringUtils::GetNumStr(rules_.target);
    switch (rules_.goal) {
        case MissionTargetType::None: return "";
        case MissionTargetType::UnlockBuilding: return FillText(text, GetBuildingName());
        case MissionTargetType::UpgradeBuilding: return FillText(text, GetBuildingName(), target);
        default: return FillText(text, target);
    }
}

std::string EventMission::GetTaskTargetIconPath() const {
    switch (rules_.goal) {
        case MissionTargetType::None: return "";
        case MissionTargetType::GetMoney: return world_.moneyPicture;
        case MissionTargetType::UseDice: return world_.dicePicture;
        case MissionTargetType::ManagerLevel: return "Event/AquariumMission/task_managers";
        default: return world_.buildingPicture + std::to_string(rules_.building);
    }
}

#include "events/shared/EventTask.h"

#include <charconv>

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/EventTaskInfo.h"
#include "data/records/PropInfo.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IAnalytics.h"

// A line is written "2_5": the fifth of the second line.
EventTask::Rules EventTask::Rules::Make(int id, const std::string& line, int goal, int building, const std::string& target, const std::string& reward) {
    int number = 0;
    std::from_chars(line.data(), line.data() + line.size(), number);
    return {id, TaskLine(number), TaskGoal(goal), building, NumberUtils::ParseBigInteger(target), RewardItem::GetRewardItem(reward)};
}

// ---------------------------------------------------------------- progress
BigInteger EventTask::CurrentValue() const {
    auto shown = [this](const BigInteger& value) { return world_.countsOn ? value : std::min(value, rules_.target); };
    switch (rules_.goal) {
        case TaskGoal::UnlockBuilding: return BuildingLevel(rules_.building) > 0 ? 1 : 0;
        case TaskGoal::UpgradeBuilding: return shown(BuildingLevel(rules_.building));
        case TaskGoal::ManagerLevel: {
            int levels = 0;
            for (ManagerModel* manager : DataStatic::player()->GetManagerByGameType(world_.type)) levels += manager->GetLv();
            return shown(levels);
        }
        default: return shown(NumberUtils::ParseBigInteger(Record().currentProgress));
    }
}

MissionState EventTask::GetMissionState() const {
    if (Record().getReward) return MissionState::Finish;
    return CurrentValue() >= rules_.target ? MissionState::Ready : MissionState::NotReady;
}

void EventTask::UpdateMission(const BigInteger& value) {
    bool isCounted = rules_.goal == TaskGoal::GetMoney || rules_.goal == TaskGoal::UseDice;
    bool isHeld = Waits() && before_ && before_->rules_.line == rules_.line && !before_->IsFinish();
    if (isHeld || GetMissionState() == MissionState::Finish) return;
    if (isCounted && GetMissionState() == MissionState::NotReady) Record().currentProgress = NumberUtils::ToInvariantString(CurrentValue() + value);
    Tell();
}
void EventTask::UpdateMission(const BigInteger& value, int building) {
    if (building == rules_.building) UpdateMission(value);
}

void EventTask::Tell() {
    if (!CanGetReward() || std::exchange(isTold_, true)) return;
    EvtDispatcher::Trigger(Events::OnAquariumTaskComplete, {rules_.id});
}

void EventTask::OnFinishMission() {
    if (!CanGetReward()) return;
    Record().getReward = true;
    Ask<IAnalytics>().EventOfDay(fmt::format("Act_{}_Mission_{}", world_.name, rules_.id));
    DataStatic::player()->AddProp(Reward(), true);
    DataStatic::player()->Save();
}

// ---------------------------------------------------------------- what is shown of it
float EventTask::GetProgress() const { return std::clamp(NumberUtils::Quotient(CurrentValue(), rules_.target), 0.0f, 1.0f); }
std::string EventTask::GetProgressStr() const { return StringUtils::GetNumStr(CurrentValue()) + "/" + StringUtils::GetNumStr(rules_.target); }
std::string EventTask::BuildingName() const { return Localized(world_.buildingName + std::to_string(rules_.building)); }
PropInfo EventTask::Reward() const {
    RewardItem reward = rules_.reward;
    return reward.GetPropInfo();
}

std::string EventTask::GetTaskDescribe() const {
    std::string text = Localized(fmt::format("{}_Mission_{}", world_.name, EnumName(rules_.goal))), target = StringUtils::GetNumStr(rules_.target);
    switch (rules_.goal) {
        case TaskGoal::None: return "";
        case TaskGoal::UnlockBuilding: return FillText(text, BuildingName());
        case TaskGoal::UpgradeBuilding: return FillText(text, BuildingName(), target);
        default: return FillText(text, target);
    }
}

std::string EventTask::GetTaskTargetIconPath() const {
    switch (rules_.goal) {
        case TaskGoal::None: return "";
        case TaskGoal::GetMoney: return world_.moneyPicture;
        case TaskGoal::UseDice: return world_.dicePicture;
        case TaskGoal::ManagerLevel: return "Event/AquariumMission/task_managers";
        default: return world_.buildingPicture + std::to_string(rules_.building);
    }
}

#include "events/netfish/NetFishingFishManagerModel.h"

#include "core/ExpansionMethod.h"
#include "data/tables/DicStatic.h"

template <class Model, class Row>
static void InitializeList(std::vector<Model>& list, const std::vector<Row>& data) {
    for (const Row& row : data) list.emplace_back().Initialize(row);
}

NetFishingFishManagerModel::NetFishingFishManagerModel() {
    InitializeList(_rewards, DicStatic::GetAllNetFishingRewardDatas());
    InitializeList(_odds, DicStatic::GetAllNetFishingLuckDatas());
    InitializeList(_fish, DicStatic::GetAllNetFishingFishDatas());
    for (UpgradeType type : {UpgradeType::TimeLimit, UpgradeType::FishGenerateSpeed, UpgradeType::FishingSpeed, UpgradeType::PearlValue})
        if (const FishingUpgradeData* row = DicStatic::GetNetFishingUpgradeData(int(type))) _upgrades.emplace_back().Initialize(*row);
    for (const NetFishingFishModel& fish : _fish) _selectedFish[fish.RewardType()].push_back(&fish);
    RefreshCurrentRareFish();
}

void NetFishingFishManagerModel::RefreshCurrentRareFish() {
    const auto& rare = _selectedFish[RewardType::Rare];
    _currentRareFish.clear();
    for (size_t i = 0; i < std::min<size_t>(rare.size(), 2); ++i)
        _currentRareFish.push_back(ExpansionMethod::GetRandomElement(rare, [this](const NetFishingFishModel* fish) {
            return !ExpansionMethod::Contain(_currentRareFish, fish);
        }));
}

const NetFishingFishModel& NetFishingFishManagerModel::GetRandomFish(RewardType type) const {
    return *ExpansionMethod::GetRandomElement(type == RewardType::Rare ? _currentRareFish : _selectedFish.at(type));
}

static const auto& FirstWhere(const auto& models, auto fits) {
    auto found = std::find_if(models.begin(), models.end(), fits);
    if (found == models.end()) throw std::out_of_range("a fish or a value of the luck is missing in net fishing's tables");
    return *found;
}
const NetFishingFishModel& NetFishingFishManagerModel::GetFish(int fishId) const {
    return FirstWhere(_fish, [fishId](const NetFishingFishModel& fish) { return fish.Id() == fishId; });
}
const NetFishingFishOddsModel& NetFishingFishManagerModel::Odds(int lv) {
    if (!_currentOdd || _currentOdd->Lv() != lv) _currentOdd = &FirstWhere(_odds, [lv](const NetFishingFishOddsModel& odds) { return odds.Lv() == lv; });
    return *_currentOdd;
}

std::vector<RewardItem> NetFishingFishManagerModel::GetRewardList(int score) const {
    std::vector<RewardItem> earned;
    for (const NetFishingRewardModel& reward : _rewards)
        if (reward.TargetFraction() <= score) earned.push_back(reward.GetRewardItem());
    return earned;
}

float NetFishingFishManagerModel::GetGameTime(int lv, float& rewardsTime) const {
    rewardsTime = Upgrade(UpgradeType::TimeLimit).GetRewardTime(lv);
    return Upgrade(UpgradeType::TimeLimit).GetValue(lv);
}

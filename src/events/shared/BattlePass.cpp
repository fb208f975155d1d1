#include "events/shared/BattlePass.h"

#include <map>

#include "data/records/EventPassInfo.h"
#include "data/records/PropInfo.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "shop/ShopModel.h"

static std::map<GameType, BattlePass& (*)()>& Passes() {
    static std::map<GameType, BattlePass& (*)()> all;
    return all;
}
BattlePass::World::World(GameType world, BattlePass& (*pass)()) { Passes()[world] = pass; }
BattlePass* BattlePass::Of(GameType world) {
    auto found = Passes().find(world);
    return found == Passes().end() ? nullptr : &found->second();
}
BattlePass* BattlePass::Any() { return Passes().empty() ? nullptr : &Passes().begin()->second(); }

// ---------------------------------------------------------------- levels
void BattlePass::Add(int lv, BigInteger target, const std::string& freeRewards, const std::string& paidRewards) {
    levels_.push_back(std::make_unique<PassModel>(*this, lv, std::move(target), freeRewards, paidRewards));
}
PassModel* BattlePass::GetPassModel(int lv) const {
    auto found = std::ranges::find(levels_, lv, [](const auto& level) { return level->Lv; });
    return found == levels_.end() ? nullptr : found->get();
}
PassModel& BattlePass::GetNextModel() const { return *levels_.at(std::min(size_t(PassLv()), levels_.size() - 1)); }

std::string BattlePass::LevelText() const { return FillText(Localized("Common_Lv"), PassLv()); }
int BattlePass::PassLv() const {
    BigInteger progress = Progress();
    return int(std::ranges::find_if(levels_, [&](const auto& level) { return level->Target > progress; }) - levels_.begin());
}
void BattlePass::UpdateBattlePassLv() {
    onProgress();
    if (int lv = PassLv(); std::exchange(lastPassLv_, lv) != lv) onPassLvChanged(lv);
}
void BattlePass::Report() const {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    int level = PassLv();
    if ((record.*look.reportedLevel)() >= level) return;
    (record.*look.setReportedLevel)(level);
    Service<IAnalytics>().LevelReached(look.event, level);
}

// ---------------------------------------------------------------- gifts
AquariumPassInfo& BattlePass::InfoOf(int lv) {
    auto find = [&] { return std::ranges::find(Infos(), lv, &AquariumPassInfo::passLv); };
    if (find() == Infos().end()) CheckPassInfosInit();
    return *find();
}
// Adds missing records: the pass may have had fewer levels when the game was saved.
void BattlePass::CheckPassInfosInit() {
    for (const auto& level : levels_)
        if (!std::ranges::count(Infos(), level->Lv, &AquariumPassInfo::passLv)) Infos().emplace_back().passLv = level->Lv;
}

bool BattlePass::HasPremium() const { return ShopModel::Inst()->Owns(look.premium); }
bool BattlePass::CanClaim(const PassModel& level, bool isPay) const { return isPay ? HasPremium() && level.CanGetPay() : level.CanGetFree(); }
bool BattlePass::CanClickClaim() const {
    return std::ranges::any_of(levels_, [this](const auto& level) { return CanClaim(*level, false) || CanClaim(*level, true); });
}
bool BattlePass::GetReward(PassModel& level, bool isPay) {
    if (!CanClaim(level, isPay) || !(isPay ? level.GetPayReward() : level.GetFreeReward())) return false;
    RewardItem reward = isPay ? level.PayRewardItem : level.FreeRewardItem;
    DataStatic::player()->AddProp(reward.GetPropInfo(), true);
    DataStatic::player()->Save();
    return true;
}
std::vector<PropInfo> BattlePass::ClaimAll() {
    std::vector<PropInfo> claimed;
    for (const auto& level : levels_)
        for (bool isPay : {false, true})
            if (GetReward(*level, isPay)) claimed.push_back(RewardItem(isPay ? level->PayRewardItem : level->FreeRewardItem).GetPropInfo());
    return claimed;
}

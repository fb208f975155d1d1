#include "events/shared/BattlePass.h"

#include <map>

#include "data/records/EventTaskInfo.h"
#include "data/records/PropInfo.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IAnalytics.h"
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

std::string BattlePass::LevelText() const { return FillText(Localized("Common_Lv"), PassLv()); }

int BattlePass::PassLv() const {
    BigInteger progress = Progress();
    return int(std::find_if(levels_.begin(), levels_.end(), [&](const Level& level) { return level.target > progress; }) - levels_.begin());
}
const BattlePass::Level& BattlePass::Next() const { return levels_.at(std::min(size_t(PassLv()), levels_.size() - 1)); }
void BattlePass::Report() const {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    int level = PassLv();
    if ((record.*look.told)() >= level) return;
    (record.*look.tell)(level);
    Ask<IAnalytics>().LevelReached(look.event, level);
}

// ---------------------------------------------------------------- gifts
bool& BattlePass::Flag(const Level& level, Track track) const {
    AquariumPassInfo& record = Record(size_t(&level - levels_.data()));
    return track == Premium ? record.payPassGet : record.freePassGet;
}
bool BattlePass::HasPremium() const { return ShopModel::Inst()->Owns(look.premium); }
bool BattlePass::IsClaimed(const Level& level, Track track) const { return Flag(level, track); }
bool BattlePass::CanClaim(const Level& level, Track track) const {
    return !IsClaimed(level, track) && level.target <= Progress() && (track == Free || HasPremium());
}
bool BattlePass::CanClaimAny() const {
    return std::any_of(levels_.begin(), levels_.end(), [this](const Level& level) { return CanClaim(level, Free) || CanClaim(level, Premium); });
}

void BattlePass::Claim(const Level& level, Track track) {
    if (!CanClaim(level, track)) return;
    Flag(level, track) = true;
    RewardItem reward = level.rewards[track];
    DataStatic::player()->AddProp(reward.GetPropInfo(), true);
    DataStatic::player()->Save();
}

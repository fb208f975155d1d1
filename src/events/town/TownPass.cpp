// The town's pass: its levels count the people who live there. It has no end.
#include "data/records/PlayerInfo.h"
#include "data/records/TownInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/shared/BattlePass.h"
#include "events/town/TownModel.h"
#include "models/Texts.h"

namespace {
class TownPassModel : public BattlePass {
public:
    TownPassModel()
        : BattlePass({.land = "town",
                      .title = "TownBattlePassPanel_Title",
                      .details = {"TownBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                      .premium = ePropId::TownBattlePass,
                      .shopId = "PremiumRewards",
                      .hint = &TutorialInfo::OpenTownTutorialIndex,
                      .event = Const::Town_BattlePass,
                      .told = &PlayerRecordModel::GetTownBattlePassLv,
                      .tell = &PlayerRecordModel::SetTownBattlePassLv},
                     LevelsOf<TownPass>(DicStatic::m_townPass(), [](const TownPass& row) { return BigInteger(row.Popularity); })) {}
    BigInteger Progress() const override { return TownModel::Current().Population(); }
    std::string LevelText() const override { return fmt::format("{}: {}", Localized("Town_PopularityCapitalized"), BattlePass::LevelText()); }

protected:
    AquariumPassInfo& Record(size_t place) const override {
        auto& records = TownModel::Current().Info().passInfos;
        for (size_t i = records.size(); i <= place; ++i) records.emplace_back().passLv = Levels().at(i).lv;  // the table has grown meanwhile
        return records[place];
    }
};
}  // namespace

static const BattlePass::World town(GameType::Town, [] () -> BattlePass& { return Context::Of<TownPassModel>(); });

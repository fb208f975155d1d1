// The town's pass. Its levels depend on the population, and it has no end date.
#include "data/records/TownInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/shared/BattlePass.h"
#include "events/town/TownModel.h"
#include "framework/AppStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "tutorial/TutorialModel.h"

namespace {
class PeoplePass : public BattlePass {
public:
    PeoplePass()
        : BattlePass({.spriteSuffix = "town",
                      .title = "TownBattlePassPanel_Title",
                      .details = {"TownBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                      .gifts = {"gift", "crown"},
                      .premium = ePropId::TownBattlePass,
                      .shopId = "PremiumRewards",
                      .hint = &TutorialInfo::OpenTownTutorialIndex,
                      .event = Const::Town_BattlePass,
                      .reportedLevel = &PlayerRecordModel::GetTownBattlePassLv,
                      .setReportedLevel = &PlayerRecordModel::SetTownBattlePassLv}) {
        for (const TownPass& row : DicStatic::m_townPass()) Add(row.PassLv, row.Popularity, row.FreeRewards, row.PaidRewards);
        Follow(TownModel::Current().onPopulationChanged);
    }
    BigInteger Progress() const override { return TownModel::Current().Population(); }
    std::string LevelText() const override { return fmt::format("{} {}", AsLabel(Localized("Town_PopularityCapitalized")), BattlePass::LevelText()); }

protected:
    std::vector<AquariumPassInfo>& Infos() const override { return TownModel::Current().Info().passInfos; }
};
}  // namespace

static const BattlePass::World pass(GameType::Town, [] () -> BattlePass& { return Context::Of<PeoplePass>(); });

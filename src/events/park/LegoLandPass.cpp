// The theme park's pass. Its levels depend on all coins that the player has received in this event.
#include "core/NumberUtils.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/park/LegoLandModel.h"
#include "events/shared/BattlePass.h"
#include "framework/AppStatic.h"
#include "missions/events/Claim.h"
#include "models/PlayerRecordModel.h"
#include "tutorial/TutorialModel.h"

namespace {
class LegoLandPass : public BattlePass {
public:
    LegoLandPass()
        : BattlePass({.spriteSuffix = "park",
                      .title = "ShopPanel_ThemeParkPass",
                      .details = {"LegoLandBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                      .gifts = {"Main/BattlePass/legoland_common_reward", "Main/BattlePass/legoland_premium_reward"},
                      .premium = ePropId::LegoLandBattlePass,
                      .shopId = "ThemeParkPass",
                      .hint = &TutorialInfo::OpenLegoLandBattlePassTutorialIndex,
                      .event = Const::LegoLand_BattlePass,
                      .reportedLevel = &PlayerRecordModel::GetLegoLandBattlePassLv,
                      .setReportedLevel = &PlayerRecordModel::SetLegoLandBattlePassLv}) {
        for (const LegoPassData& row : DicStatic::m_legoPassDatas()) Add(row.PassLv, NumberUtils::ParseBigInteger(row.NeedGalleryCoin), row.FreeRewards, row.PaidRewards);
        Follow(LegoLandModel::Inst().onMoneyAdd);
        Follow(LegoLandModel::Inst().onInfoUpdate);
    }
    BigInteger Progress() const override { return LegoLandModel::Inst().TotalCumulativeMoney(); }

protected:
    std::vector<AquariumPassInfo>& Infos() const override { return LegoLandModel::Inst().Info().passInfos; }
};
}  // namespace

static BattlePass& Pass() { return Context::Of<LegoLandPass>(); }
static const BattlePass::World pass(GameType::LegoLand, &Pass);
static const Claim gifts(
    GameType::LegoLand, "Park/Pass", [] { return Pass().CanClickClaim(); }, [] { return Pass().ClaimAll(); });

#include "events/park/LegoLandPass.h"

#include "core/NumberUtils.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/park/LegoLandModel.h"
#include "framework/AppStatic.h"
#include "framework/badges/BadgeRule.h"
#include "models/PlayerRecordModel.h"
#include "tutorial/TutorialModel.h"

static const BadgeRule hasGift("Park/Pass", [] { return LegoLandModel::Inst().IsUnderWay() && Context::Of<LegoLandPass>().CanClickClaim(); });
static const BattlePass::World world(GameType::LegoLand, [] () -> BattlePass& { return Context::Of<LegoLandPass>(); });

LegoLandPass::LegoLandPass()
    : BattlePass({.land = "park",
                  .title = "AquariumBattlePassPanel_Title",
                  .details = {"LegoLandBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                  .premium = ePropId::LegoLandBattlePass,
                  .shopId = "ThemeParkPass",
                  .hint = &TutorialInfo::OpenLegoLandBattlePassTutorialIndex,
                  .event = Const::LegoLand_BattlePass,
                  .told = &PlayerRecordModel::GetLegoLandBattlePassLv,
                  .tell = &PlayerRecordModel::SetLegoLandBattlePassLv}) {
    for (const LegoPassData& row : DicStatic::m_legoPassDatas()) Add(row.PassLv, NumberUtils::ParseBigInteger(row.NeedGalleryCoin), row.FreeRewards, row.PaidRewards);
    Follow(LegoLandModel::Inst().onMoneyAdd);
    Follow(LegoLandModel::Inst().onInfoUpdate);
}

BigInteger LegoLandPass::Progress() const { return LegoLandModel::Inst().TotalCumulativeMoney(); }
std::vector<AquariumPassInfo>& LegoLandPass::Infos() const { return LegoLandModel::Inst().Info().passInfos; }

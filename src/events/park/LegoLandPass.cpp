#include "events/park/LegoLandPass.h"

#include "core/NumberUtils.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/records/PlayerRecordInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static const BattlePass::World world(GameType::LegoLand, [] () -> BattlePass& { return Context::Of<LegoLandPass>(); });

static LegoLandInfo& Info() { return DataStatic::player()->Info().legoLandInfo; }

LegoLandPass::LegoLandPass()
    : BattlePass({.land = "park",
                  .title = "AquariumBattlePassPanel_Title",
                  .details = {"LegoLandBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                  .premium = ePropId::LegoLandBattlePass,
                  .shopId = "ThemeParkPass",
                  .hint = &TutorialInfo::OpenLegoLandBattlePassTutorialIndex,
                  .event = Const::LegoLand_BattlePass,
                  .told = &PlayerRecordModel::GetLegoLandBattlePassLv,
                  .tell = &PlayerRecordModel::SetLegoLandBattlePassLv},
                 LevelsOf<LegoPassData>(DicStatic::m_legoPassDatas(), [](const LegoPassData& row) { return NumberUtils::ParseBigInteger(row.NeedGalleryCoin); })) {}

BigInteger LegoLandPass::Progress() const { return NumberUtils::ParseBigInteger(Info().totalCumulativeMoney); }
AquariumPassInfo& LegoLandPass::Record(size_t place) const { return Info().passInfos.at(place); }

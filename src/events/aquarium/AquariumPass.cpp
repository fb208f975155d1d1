// The aquarium's pass: its levels count the coins that the aquarium has earned in all.
#include "core/NumberUtils.h"
#include "data/records/AquariumInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/shared/BattlePass.h"

namespace {
class AquariumPass : public BattlePass {
public:
    AquariumPass()
        : BattlePass({.land = "aquarium",
                      .title = "AquariumBattlePassPanel_Title",
                      .details = {"AquariumBattlePassPanel_Desc1", "TownBattlePassPanel_Desc2"},
                      .premium = ePropId::AquariumBattlePass,
                      .shopId = "AquariumPass",
                      .hint = &TutorialInfo::OpenAquariumBattlePassTutorialIndex,
                      .event = Const::Aquarium_BattlePass,
                      .told = &PlayerRecordModel::GetAquariumBattlePassLv,
                      .tell = &PlayerRecordModel::SetAquariumBattlePassLv},
                     LevelsOf<GalleryPass>(DicStatic::Rows<GalleryPass>(), [](const GalleryPass& row) { return NumberUtils::ParseBigInteger(row.NeedGalleryCoin); })) {}
    BigInteger Progress() const override { return NumberUtils::ParseBigInteger(Info().totalCumulativeMoney); }

protected:
    AquariumPassInfo& Record(size_t place) const override { return Info().passInfos.at(place); }

private:
    static AquariumInfo& Info() { return AquariumSystem::Inst().GetAquariumModel().Info(); }
};
}  // namespace

static const BattlePass::World world(GameType::Aquarium, [] () -> BattlePass& { return Context::Of<AquariumPass>(); });

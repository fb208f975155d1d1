// The root of a town's scene.
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/town/TownModel.h"
#include "events/town/TownServiceCom.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "world/WorldRoot.h"

class TownInit : public WorldRoot {
    REFLECTED
private:
    void Build() override;
    std::string Music() const override;
    Ref<GameObject> scene;  // has the looks of houses and centre, in Building/TownBuilding
};
FIELDS_OF(TownInit, WorldRoot, scene)

static const CFramework::WorldRules::Registration world({
    .type = GameType::Town,
    .SceneName = [] { return fmt::format("ChapterTown{}", TownModel::Current().Id()); },
    .Initialize = &WorldRoot::Enter,
    .panels = {"TownMainPanel", "TownTopPanel"},
});

void TownInit::Build() {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (!record.GetHasEnterTownSend()) {
        Service<IAnalytics>().EventOfDay(Const::TownFirstSend);
        record.SetHasEnterTownSend(true);
    }
    Need<TownServiceCom>(Object(), "Service")->Initialize(TownModel::Current(), *Need<GameObject>(scene.Get(), "Building/TownBuilding"));
}

std::string TownInit::Music() const { return fmt::format("BGMTown{}", TownModel::Current().Id()); }

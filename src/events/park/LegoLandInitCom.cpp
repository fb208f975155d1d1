#include "events/park/LegoLandInitCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "events/park/LegoLandMissionModel.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoManager.h"
#include "events/park/LegoMonopolyManagerCom.h"
#include "events/shared/EventEntrance.h"
#include "framework/scenes/GameSceneManager.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"

FIELDS_OF(LegoLandInitCom, WorldRoot)

static const CFramework::WorldRules::Registration world({
    .type = GameType::LegoLand,
    .SceneName = [] { return std::string("ChapterActivityLego"); },
    .Initialize = &WorldRoot::Enter,
    .panels = {"LegoLandMainPanel", "LegoLandTopPanel"},
});
static const AtGameStart entrance([] {
    struct LegoLandEntrance : EventEntrance {};
    Context::Of<LegoLandEntrance>().Register(LegoLandModel::Inst(), eTimedOffer::LegoLandAdventure, &TutorialInfo::OpenLegoLandTutorialIndex);
});

LegoLandInitCom* LegoLandInitCom::inst() { return Scenes::FindFirst<LegoLandInitCom>(); }
LegoManager& LegoLandInitCom::legoManager() const { return *Need<LegoManager>(Object()); }
LegoMachineBaseCom* LegoLandInitCom::GetMachineComById(int id) {
    LegoLandInitCom* park = inst();
    return park ? park->legoManager().GetMachineComById(id) : nullptr;
}

void LegoLandInitCom::Build() {
    legoManager().Initialize();
    Scenes::FindFirst<LegoMonopolyManagerCom>()->Initialize();
    for (const auto& mission : LegoLandMissions::Inst().GetAllMissions()) mission->CheckProgress();
    EvtDispatcher::AddListener(Events::OnBackToMain, {this, &LegoLandInitCom::StepBack});
}

// Zooms out to the whole board, once per visit.
void LegoLandInitCom::StepBack() {
    constexpr float WholeBoard = 0.6875f, CameraZoomAnimationTime = 1;
    EvtDispatcher::RemoveListener(Events::OnBackToMain, {this, &LegoLandInitCom::StepBack});
    CameraMovementController::inst()->Zoom().SetZoomAnimated(WholeBoard, CameraZoomAnimationTime);
}

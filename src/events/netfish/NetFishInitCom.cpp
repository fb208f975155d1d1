#include "events/netfish/NetFishInitCom.h"

#include "core/Kinds.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/netfish/NetFishManagerCom.h"
#include "framework/scenes/GameSceneManager.h"
#include "ui/pieces/LeavePanel.h"

FIELDS_OF(NetFishInitCom, WorldRoot, netFishManager)
FIELDS_OF(NetFishManagersCtrlCom, ManagersCtrlCom)

static const CFramework::WorldRules::Joins world({
    .type = GameType::NetFish,
    .SceneName = [] { return std::string("ChapterNetFish"); },
    .Initialize = &WorldRoot::Enter,
    .panels = {"NetFishMainPanel", "NetFishTopPanel"},
});

void NetFishInitCom::Build() {
    Need<NetFishManagersCtrlCom>(Object(), "ManagersCtrl")->Init();
    netFishManager->Initialize();
}

// A round that has ended is settled before anybody leaves.
void NetFishInitCom::Leave() {
    if (netFishManager->CurrentState() != NetFishManagerCom::NetFishState::Idle) LeavePanel::AddByNetFish();
    else if (!netFishManager->IsBusy()) WorldRoot::Leave();
}

std::vector<ManagersCtrlCom::Group> NetFishManagersCtrlCom::Groups() const {
    return {{"Human", {eManagerType::NetFishPearl, eManagerType::NetFishLucky, eManagerType::NetFishLines}}};
}

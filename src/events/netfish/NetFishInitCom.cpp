#include "events/netfish/NetFishInitCom.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/netfish/NetFishManagerCom.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/INetFish.h"
#include "models/neighbours/ITutorials.h"
#include "ui/dialogs/CloudDataPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/ManagersCtrlCom.h"

FIELDS_OF(NetFishInitCom, WorldRoot, netFishManager)
FIELDS_OF(NetFishManagersCtrlCom, Component)

static const CFramework::WorldRules::Joins world({GameType::NetFish, [] { return std::string("ChapterNetFish"); }, &WorldRoot::Enter, {"NetFishMainPanel", "NetFishTopPanel"}});

void NetFishInitCom::Build() {
    Need<NetFishManagersCtrlCom>(Object(), "ManagersCtrl")->InitManagers();
    netFishManager->Initialize();
}

// A round that has ended is settled before anybody leaves.
void NetFishInitCom::Leave() {
    if (netFishManager->CurrentState() != NetFishManagerCom::NetFishState::Idle) CloudDataPanel::AddByNetFish();
    else if (!netFishManager->IsBusy()) WorldRoot::Leave();
}

void NetFishManagersCtrlCom::InitManagers() {
    PlayerModel& player = *DataStatic::player();
    std::vector<ManagerModel*> managers;
    for (eManagerType type : {eManagerType::NetFishPearl, eManagerType::NetFishLucky, eManagerType::NetFishLines})
        ExpansionMethod::Add(managers, player.GetManagersByType(type));
    Vector4 area = ManagersCtrlCom::AreaOf(*Object(), "AreaRoot");
    auto figures = Need<GameObject>(Object(), "Human")->Children();
    for (size_t i = 0; i < std::min(managers.size(), figures.size()); ++i) {
        auto* figure = Need<ManagerPeopleCom>(figures[i]);
        figure->SetAreaMove();
        figure->InitArea(area);
        figure->InitLimitArea({area.z, area.w, area.x, area.y});  // all of it is free
        figure->Init(managers[i]);
    }
}

// The root of net fishing's scene. Players who want to leave during a round must confirm it.
#include "core/Kinds.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/scene/Need.h"
#include "events/netfish/NetFishManagerCom.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/interfaces/INetFish.h"
#include "ui/pieces/LeavePanel.h"
#include "world/WorldRoot.h"
#include "world/logistics/ManagersCtrlCom.h"

class NetFishInitCom : public WorldRoot {
    REFLECTED
private:
    void Build() override;
    std::string Music() const override { return "BGMNetFish"; }
    void Leave() override;
    Ref<NetFishManagerCom> netFishManager;
};

// The managers of net fishing, who walk about on the beach.
class NetFishManagersCtrlCom : public ManagersCtrlCom {
    REFLECTED
protected:
    std::vector<Group> Groups() const override;
};
FIELDS_OF(NetFishInitCom, WorldRoot, netFishManager)
FIELDS_OF(NetFishManagersCtrlCom, ManagersCtrlCom)

static const CFramework::WorldRules::Registration world({
    .type = GameType::NetFish,
    .SceneName = [] { return std::string("ChapterNetFish"); },
    .Initialize = &WorldRoot::Enter,
    .panels = {"NetFishMainPanel", "NetFishTopPanel"},
});

void NetFishInitCom::Build() {
    Need<NetFishManagersCtrlCom>(Object(), "ManagersCtrl")->Init();
    netFishManager->Initialize();
    // Pause the round, so that the player doesn't lose time that a ticket paid for.
    Device::OnFocusLost().Add({this, [] { Service<INetFish>().PauseGame(); }});
}

// The player can't leave between the end of a round and TakeRound().
void NetFishInitCom::Leave() {
    if (netFishManager->CurrentState() != NetFishManagerCom::NetFishState::Idle) LeavePanel::AddByNetFish();
    else if (!netFishManager->IsBusy()) WorldRoot::Leave();
}

std::vector<ManagersCtrlCom::Group> NetFishManagersCtrlCom::Groups() const {
    return {{"Human", {eManagerType::NetFishPearl, eManagerType::NetFishLucky, eManagerType::NetFishLines}}};
}

// Net fishing's tutorial: it leads from the harbour to the world of net fishing and through a first round. The round is paused when a fish
// is near the net, or after five seconds, until the player pulls.
#include "core/TimeScaleStatic.h"
#include "engine/scene/Scene.h"
#include "events/netfish/NetFishClicks.h"
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishGenerate.h"
#include "events/netfish/NetFishRewardPanel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventWindow.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialPanel.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "world/presentation/CameraZoomController.h"

using namespace TutorialWords;

namespace {
void Begin() {
    if (auto* camera = CameraMovementController::inst()) camera->Zoom().StopZoomAnimated();
}
// Without a ticket, the player couldn't start the round.
void GiveTicket() {
    HoldView();  // lock the camera again, because this world has its own camera
    if (Player().GetNetFishTicket() < 1) Player().SetNetFishTicket(1, true);
}

// Whether a fish is near the middle of the net but hasn't reached it yet. The fish swims on while the net moves into the water.
bool IsAnyNearNet() {
    constexpr float From = -4.5f, To = -1.5f;
    auto* water = Scenes::FindFirst<NetFishGenerate>();
    return water && std::ranges::any_of(water->UsingFish(), [](const NetFishCom* fish) {
               float x = fish->Object()->Position().x;
               return x > From && x < To;
           });
}
// Pauses the game until Resume() is called or the tutorial's panel closes.
void Pause() { TimeScaleStatic::PauseGame(*TutorialPanel::Current()); }
void Resume() { TimeScaleStatic::ResumeGame(*TutorialPanel::Current()); }

// The player has opened their chests and closed the round's result.
bool IsBackAtWater() { return AreChestsClosed() && !Mgr::uiMgr()->Get<NetFishRewardPanel>(); }

GameObject* Oyster() {
    auto* oyster = Scenes::FindFirst<NetFishPearlOysterClickCom>();
    return oyster ? oyster->Object() : nullptr;
}
void TouchOyster() {
    if (auto* oyster = Scenes::FindFirst<NetFishPearlOysterClickCom>()) oyster->OnClick();
}

const TutorialTargets own{
    {.name = "Oyster", .find = &Oyster},
    {"NetFishing", "MainPanel", "Center/LeftMenuLygp/NetFishBtn"},
    {"StartFishing", "NetFishMainPanel", "Bottom/MainMenu/BottomButton/Start/StartBtn"},
    {"PullNet", "NetFishMainPanel", "Bottom/MainMenu/GameButton/Start/PullBtn"},
};
}  // namespace

static const Tutorial netFish{{
    .type = TutorialType::NetFish,
    .flag = &TutorialInfo::hasFinishNetFishTutorial,
    .order = 10,
    .isDue = &EventGates::IsNetFishOpen,
    .steps = {
        Do(0.1f, &Begin).CountsAsFinished(),
        Say("TutorialNetFish1"),
        Tap("NetFishing"),
        Await(Events::InspectGuide),
        Do(0.1f, &GiveTicket),
        Say("TutorialNetFish2"),
        Tap("StartFishing"),
        AwaitOr(Events::OnNetFishGameStart, 10, nullptr),
        Wait(5).Until(&IsAnyNearNet),
        Do(0.01f, &Pause),
        Say("TutorialNetFish3"),
        Tap("PullNet").OnClose(&Resume),
        Await(Events::OnNetFishTutorial).Free(),
        Wait(0.4f),
        Say("TutorialNetFish4"),
        Await(Events::None).Until(&IsBackAtWater).Free(),
        Wait(0.4f),
        Tap("Oyster", &TouchOyster),  // the oyster gives enough pearls for a first upgrade
        Wait(1),
        Say("TutorialNetFish5"),
    },
}};

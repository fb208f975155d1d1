// The aquarium's tutorial: the first roll reaches the key, which unlocks the angelfish, and the player opens its tank for free.
#include "core/EvtDispatcher.h"
#include "data/records/AquariumInfo.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumManager.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "ui/dialogs/GetNewGemPanel.h"

using namespace TutorialWords;

namespace {
constexpr int FirstTank = 1;

// Skip the tutorial for players who have already done something in the aquarium.
bool HasNoProgress() {
    const PlayerModel& player = *DataStatic::player();
    TutorialModel& tutorials = TutorialModel::Inst();
    return tutorials.OpenAquariumTutorialIndex() <= 1 && tutorials.OpenAquariumBattlePassTutorialIndex() == 0 &&
           player.GetAquariumMoney() == BigInteger(0) && player.GetAquariumCrystal() == 0 && player.GetAquariumDice() == AquariumInfo::FirstDice;
}

void Begin() {
    DataStatic::playerRecord()->SetIsHaveAquariumCrystalError(true);
    Mgr::uiMgr()->CloseUntilMainPanel();
}

AquariumBuildingCom* Tank() {
    AquariumManager* tanks = AquariumSystem::Inst().GetAquariumManager();
    return tanks ? tanks->GetBuilding(FirstTank) : nullptr;
}
GameObject* TankObject() { return Tank() ? Tank()->Object() : nullptr; }
void Visit() {
    if (Tank()) Tank()->OnClick();
}
void ShowMenu() { EvtDispatcher::Trigger(Events::OnForceMoveMainNode); }

bool IsBoardFree() { return AquariumSystem::Inst().Board().CanPlayDice(); }
bool IsAnimalShown() { return Mgr::uiMgr()->Get<GetNewGemPanel>() || IsBoardFree(); }

const TutorialTargets own{
    {"AquariumDice", "AquariumMainPanel", "Bottom/Adventure"},
    {"AquariumThrow", "MonopolyPanel", "Bottom/StartBtn"},
    {"AquariumHalls", "MonopolyPanel", "Bottom/BackBtn"},
    {.name = "FirstTank", .find = &TankObject},
};
}  // namespace

static const Tutorial aquarium{{
    .type = TutorialType::Aquarium,
    .flag = &TutorialInfo::hasFinishAquariumAdventureTutorial,
    .order = 12,
    .world = GameType::Aquarium,
    .isDue = &HasNoProgress,
    .isAlreadyKnown = [] { return true; },
    .steps = {
        Do(0.1f, &Begin).CountsAsFinished(),
        Say("TutorialAquarium1"),
        Say("TutorialAquarium2"),
        Tap("AquariumDice"),
        Wait(0.4f),
        Say("TutorialAquarium3"),
        Tap("AquariumThrow"),
        Await(Events::None).Until(&IsAnimalShown),
        Wait(0.3f),
        Tap("NewProduct"),
        Await(Events::None).Until(&IsBoardFree),  // wait for the next map, which appears when the reward panel closes
        Say("TutorialAquarium4"),
        Tap("AquariumHalls"),
        Wait(0.4f),
        Tap("FirstTank", &Visit),
        Wait(0.3f),
        Tap("BuildMachine"),
        Wait(0.8f),
        Say("TutorialAquarium5"),
        Do(0.1f, &ShowMenu),
    },
}};

// The aquarium's lesson: the first throw finds the key, the angelfish is free, and its hall opens for nothing.
#include "core/EvtDispatcher.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumManager.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "tutorial/Lesson.h"
#include "tutorial/Targets.h"
#include "ui/dialogs/GetNewGemPanel.h"

using namespace TutorialWords;

namespace {
constexpr int FirstHall = 1;

// Who has done anything here needs no lesson.
bool IsFresh() {
    constexpr int FirstDice = 3;
    const PlayerModel& player = *DataStatic::player();
    TutorialModel& lessons = TutorialModel::Inst();
    return lessons.OpenAquariumTutorialIndex() <= 1 && lessons.OpenAquariumBattlePassTutorialIndex() == 0 &&
           player.GetAquariumMoney() == BigInteger(0) && player.GetAquariumCrystal() == 0 && player.GetAquariumDice() == FirstDice;
}

void Begin() {
    DataStatic::playerRecord()->SetIsHaveAquariumCrystalError(true);
    Mgr::uiMgr()->CloseUntilMainPanel();
}

AquariumBuildingCom* Hall() {
    AquariumManager* halls = AquariumSystem::Inst().GetAquariumManager();
    return halls ? halls->GetBuilding(FirstHall) : nullptr;
}
GameObject* HallObject() { return Hall() ? Hall()->Object() : nullptr; }
void Visit() {
    if (Hall()) Hall()->OnClick();
}
void ShowMenu() { EvtDispatcher::Trigger(Events::OnForceMoveMainNode); }

bool IsBoardFree() { return AquariumSystem::Inst().Board().CanPlayDice(); }
bool IsAnimalShown() { return Mgr::uiMgr()->Get<GetNewGemPanel>() || IsBoardFree(); }

const OwnTargets own{
    {"AquariumDice", "AquariumMainPanel", "Bottom/Adventure"},
    {"AquariumThrow", "MonopolyPanel", "Bottom/StartBtn"},
    {"AquariumHalls", "MonopolyPanel", "Bottom/BackBtn"},
    {.name = "FirstHall", .find = &HallObject},
};
}  // namespace

static const Lesson aquarium{{
    .type = TutorialType::Aquarium,
    .flag = &TutorialInfo::hasFinishAquariumAdventureTutorial,
    .place = 12,
    .world = GameType::Aquarium,
    .isDue = &IsFresh,
    .isLate = [] { return true; },
    .steps = {
        Do(0.1f, &Begin).Enough(),
        Say("TutorialAquarium1"),
        Say("TutorialAquarium2"),
        Tap("AquariumDice"),
        Rest(0.4f),
        Say("TutorialAquarium3"),
        Tap("AquariumThrow"),
        Await(Events::None).Until(&IsAnimalShown),
        Rest(0.3f),
        Tap("NewProduct"),
        Await(Events::None).Until(&IsBoardFree),  // the next map comes when it has closed
        Say("TutorialAquarium4"),
        Tap("AquariumHalls"),
        Rest(0.4f),
        Tap("FirstHall", &Visit),
        Rest(0.3f),
        Tap("BuildMachine"),
        Rest(0.8f),
        Say("TutorialAquarium5"),
        Do(0.1f, &ShowMenu),
    },
}};

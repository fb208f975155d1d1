#include "tutorial/scripts/Harbour.h"

#include "core/EvtDispatcher.h"
#include "core/TimeScaleStatic.h"
#include "core/components/UIShader.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "shop/chests/ChestOpenPanel.h"
#include "shop/chests/ChestRewardPanel.h"
#include "tutorial/scripts/Camera.h"
#include "ui/dialogs/OfflinePanel.h"
#include "world/logistics/ShipCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/FactoryRooms.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

static constexpr WharfIndex First{0};

void ShowBeltButton() {
    ZoomIn();
    LookAt("BeltButton1");
}

void PushBelt() {
    BeltEnergeSystem::Inst().AddActiveTime(First, 10);
    if (WharfCom* wharf = FirstWharf()) wharf->OnClickBeltButton();
}

bool BeltIsFull() {
    TimeCounter* energy = BeltEnergeSystem::Inst().GetTimeCounter(First);
    return !energy || energy->CurrentTime() > 90;
}

void KeepBeltRunning() {
    BeltEnergeSystem::Inst().CheckTimeCounter();
    BeltEnergeSystem::Inst().AddActiveTime(First, 100);
}

void StopHeldButtons() { EvtDispatcher::Trigger(Events::OnTutorialForceCloseBtn); }

void EnableButton(const char* target) {
    GameObject* button = Targets::Find(target);
    if (!button) return;
    if (auto* pressed = button->Get<Button>()) pressed->SetInteractable(true);
    for (Image* picture : button->GetAllInChildren<Image>(true)) UIShader::Recovery(picture);
}

void BeginInHarbour() { Mgr::uiMgr()->Close<OfflinePanel>(); }
bool AreChestsClosed() { return !Mgr::uiMgr()->Get<ChestOpenPanel>() && !Mgr::uiMgr()->Get<ChestRewardPanel>(); }
void PauseGame() { TimeScaleStatic::PauseGame(); }
void ResumeGame() { TimeScaleStatic::ResumeGame(); }

// ---------------------------------------------------------------- the player's progress
int Chapter() { return DataStatic::player()->GetCurrentChapterUseIndex(); }
int Stars() { return DataStatic::player()->GetCurrentNormalChapter()->GetStarNum(); }
int ProducedSalmon() { return DataStatic::playerRecord()->GetProducedSalmonNum(); }
bool IsPastFirstChapter() { return Chapter() > 0; }
bool IsPastSecondChapter() { return Chapter() > 1; }

// ---------------------------------------------------------------- objects in the harbour
RoomCom* FirstRoom() {
    SplineInitCom* factory = SplineInitCom::inst();
    return factory && !factory->GetRoomComs().empty() ? factory->GetRoomComs()[0] : nullptr;
}
WharfCom* FirstWharf() {
    RoomCom* room = FirstRoom();
    return room && !room->wharf().empty() ? room->wharf()[0] : nullptr;
}
MarketManagerCom* Market() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetMarketManagerCom() : nullptr; }
RestaurantManagerCom* Restaurant() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetRestaurantManagerCom() : nullptr; }
GameObject* ObjectOf(const Component* thing) { return thing && !thing->IsGone() ? thing->Object() : nullptr; }

static GameObject* Ship() { return FirstWharf() ? ObjectOf(FirstWharf()->GetShip()) : nullptr; }
static GameObject* BeltButton() { return FirstWharf() ? FirstWharf()->GetButtonTransform() : nullptr; }
// The machine at position `place` of the current chapter. Position 1 has the lowest id. Don't use fixed ids: a tutorial can run in any
// chapter, and later chapters have machines with other ids.
template <int place>
static GameObject* Machine() {
    auto machines = SplineInitCom::inst() ? FactoryRooms::Machines(SplineInitCom::inst()->GetRoomComs()) : std::vector<ProcessingMachineCom*>();
    std::ranges::sort(machines, {}, [](ProcessingMachineCom* machine) { return machine->machineModel()->GetMachineId(); });
    return size_t(place) <= machines.size() ? ObjectOf(machines[place - 1]) : nullptr;
}
static const TutorialTargets shared{
    {.name = "Ship1", .find = &Ship},
    {.name = "BeltButton1", .find = &BeltButton},
    {.name = "Machine1", .find = &Machine<1>},
    {.name = "Machine3", .find = &Machine<3>},
    {.name = "Machine5", .find = &Machine<5>},
    {"LeaveMachine", "MachinePanel", "Root/CloseBtn"},
    {"NewProduct", "GetNewGemPanel", "Center/Btn"},
};

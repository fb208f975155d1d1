#include "app/Factory.h"

#include "engine/scene/Scene.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/christmas/ChristmasInitCom.h"
#include "events/park/LegoLandInitCom.h"
#include "events/park/LegoMachineBaseCom.h"
#include "framework/Mgr.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "missions/MissionManager.h"
#include "missions/OrderManager.h"
#include "missions/events/EventScheduler.h"
#include "tutorial/TutorialMgr.h"
#include "ui/hud/HarbourPlaces.h"
#include "world/logistics/ManagersCtrlCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/presentation/ClickObjCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/ResourcesManager.h"
#include "world/production/SplineInitCom.h"

// Null until the rooms are built. SplineInitCom::inst() would build them, but their bubbles need the main screen, which opens first.
static SplineInitCom* BuiltFactory() { return SplineInitCom::IsInitializeAll() ? SplineInitCom::inst() : nullptr; }

std::vector<std::pair<WharfIndex, float>> FactoryWorlds::BeltEnergies() {
    std::vector<std::pair<WharfIndex, float>> all;
    for (const auto& [wharf, energy] : BeltEnergeSystem::Inst().GetAllTimeCount()) all.emplace_back(wharf, energy.CurrentTime());
    return all;
}

GameObject* FactoryWorlds::MachineObject(GameType world, int machineId) {
    if (world == GameType::LegoLand) {
        LegoMachineBaseCom* ride = LegoLandInitCom::GetMachineComById(machineId);
        return ride ? ride->Object() : nullptr;
    }
    if (ChristmasInitCom* village = world == GameType::Christmas ? ChristmasInitCom::inst() : nullptr) {
        ProcessingMachineCom* machine = village->GetMachineComById(machineId);
        return machine ? machine->Object() : nullptr;
    }
    SplineInitCom* factory = world == GameType::Normal ? BuiltFactory() : nullptr;
    ProcessingMachineCom* machine = factory ? factory->GetMachineComById(machineId) : nullptr;
    return machine ? machine->Object() : nullptr;
}

GameObject* FactoryWorlds::MarketMoneyObject() {
    SplineInitCom* factory = BuiltFactory();
    MarketManagerCom* market = factory ? factory->GetMarketManagerCom() : nullptr;
    return market && market->IsInit() ? market->Hall()->GetMoneyClickObjCom()->Object() : nullptr;
}

void FactoryWorlds::ReleaseCrates() { Mgr::resourcesMgr()->Dispose(); }

void FactorySteps::PlaceManagers() {
    if (auto* managers = Scenes::FindFirst<ManagersCtrlCom>()) managers->Init();
}

Vector3 FactoryWorlds::MarketSellPlace(int& room, bool forward) { return SplineInitCom::GetMarketSellPos(room, forward); }
GameObject* FactoryWorlds::ManagerPlace(int managerId) { return HarbourPlaces::OfManager(managerId); }
void FactoryWorlds::CheckAllActivity(bool isSceneStart) { EventScheduler::Inst().CheckAllActivity(isSceneStart); }
void FactoryWorlds::OpenDiceBoard() { AquariumSystem::Inst().OpenDiceBoard(); }
void FactoryWorlds::RestartEvents() { EventScheduler::Inst().Initial(); }

void FactoryWorlds::LeaveChapter() { OrderManager::Ins().ChangerChapter(); }

void FactorySteps::StartOrders() {
    OrderManager::Ins().Init();
    MissionManager::Inst().InitMission();
}
void FactorySteps::StartMergeGems() { MergeGemSystem::Inst().Initial(); }
void FactoryWorlds::FillGemBoard() { MergeGemSystem::Inst().ADAddGem(true); }
void FactorySteps::BuildRooms() { SplineInitCom::inst(); }  // the first call of inst() builds them
void FactorySteps::AddNewerTutorial() { TutorialMgr::Start(TutorialType::NewPlayer); }

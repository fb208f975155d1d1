#pragma once
// The scenes of the worlds, as models use them.
#include <utility>
#include <vector>

#include "engine/Math.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

class GameObject;
enum class WharfIndex : int;

struct IWorlds : Tracked {
    virtual std::vector<std::pair<WharfIndex, float>> BeltEnergies() { return {}; }
    virtual GameObject* MachineObject(GameType, int /*machineId*/) { return nullptr; }
    virtual GameObject* MarketMoneyObject() { return nullptr; }
    // Position of the market line `room`. If it has none, takes the next line in this direction and returns its number in `room`.
    virtual Vector3 MarketSellPlace(int& /*room*/, bool /*forward*/) { return {}; }
    // Returns the manager's character in the current chapter, or else the place of their machine or wharf; null if there is neither.
    virtual GameObject* ManagerPlace(int /*managerId*/) { return nullptr; }
    virtual void ReleaseCrates() {}
    virtual void LeaveChapter() {}  // notifies the order cycle
    virtual void CheckAllActivity(bool /*isSceneStart*/) {}
    virtual void RestartEvents() {}  // gives the event worlds their new records
    virtual void FillGemBoard() {}   // fills the free slots of the jewel board with boxes
    virtual void OpenDiceBoard() {}  // opens the dice board of the aquarium
};

#pragma once
// The scenes of the worlds, as the rest of the game uses them.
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
    // Position of the market line with the number `room`. If there is no such line, takes the next one in this direction and changes `room`
    // to its number.
    virtual Vector3 MarketSellPlace(int& /*room*/, bool /*forward*/) { return {}; }
    // Returns the manager's character in the current chapter, or else the place of their machine or wharf; null if there is neither.
    virtual GameObject* ManagerPlace(int /*managerId*/) { return nullptr; }
    virtual void ReleaseCrates() {}
    virtual void LeaveChapter() {}  // stops the timers of the harbour's order desk
    virtual void CheckAllActivity(bool /*isSceneStart*/) {}
    virtual void RestartEvents() {}  // call it when the events' records have been replaced
    virtual void FillGemBoard() {}   // fills the free slots of the jewel board with boxes
    virtual void OpenDiceBoard() {}  // opens the aquarium's dice board if the player is there
};

#pragma once
// The scenes of the worlds, as far as models touch them.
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
    virtual Vector3 MarketSellPlace(int& /*room*/, bool /*forward*/) { return {}; }  // of the nearest room there is, whose id it tells
    virtual GameObject* ManagerPlace(int /*managerId*/) { return nullptr; }  // in this harbour
    virtual void ReleaseCrates() {}
    virtual void LeaveChapter() {}              // the order cycle hears of it
    virtual void CheckAllActivity(bool /*isSceneStart*/) {}
    virtual void RestartEvents() {}             // the event worlds take up their records, which are new
    virtual void FillGemBoard() {}              // merge gems
    virtual void OpenDiceBoard() {}             // the aquarium's
};

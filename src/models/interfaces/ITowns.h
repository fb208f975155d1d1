#pragma once
// The towns, as far as harbour, badges and shop feel them.
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "models/interfaces/Service.h"

class GameObject;
class ShopItemInfo;
class UGUIListAdapter;

struct TownInfo;

struct ITowns : Tracked {
    virtual bool HasTowns() { return false; }
    virtual float GetBuff(size_t /*town*/, TownBuffType type, int /*id*/) { return type == TownBuffType::MachineUpgradeDiscount ? 0 : 1; }
    struct Cycle {
        float passed = 0;  // of its time, 0 to 1
        bool isAuto = false;
    };
    virtual Cycle CycleOf(int /*building*/) { return {}; }
    virtual BigInteger BuildingIncome(int /*building*/, bool /*isTaken*/) { return {}; }  // what lies there; it is gone when taken
    virtual void OnCenterUpgraded() {}  // town 1's service centre has another level
    virtual void PiecesCame(int /*building*/) {}
    // The town that the player is in. Signed in, it has reckoned what it earned since the last visit.
    struct Absence {
        BigInteger reward;
        int seconds = 0;
    };
    virtual Absence SignIn() { return {}; }
    virtual BigInteger OfflineReward() { return {}; }  // of the last absence, and of those before that were never answered
    virtual void OnAnswered() {}                       // it was paid
    virtual void SignOut(bool /*isLeaving*/) {}
    virtual void Rebind(std::vector<TownInfo>&) {}  // the player's records are new
};

struct ITownBuildings : Tracked {
    struct Building {
        bool isMaxLv = false, isEvolveLv = false, isUnlock = false;
        bool hasPlace = false;  // the town has room for one of its kind
        BigInteger pieces, levelUpCost;
    };
    virtual std::vector<Building> Current() { return {}; }     // of the town that the player is in
    virtual BigInteger GetIncome(int /*town*/) { return {}; }  // since the last visit
};

// The town has cells of its own for the six goods of the day, and a copy of a bought one that rises from its cell.
struct ITownShop : Tracked {
    virtual bool ChooseCells(UGUIListAdapter&) { return false; }  // their class and their template; false: the shop's own
    virtual GameObject* MakeRisingCopy(GameObject& /*parent*/, const ShopItemInfo&) { return nullptr; }
};

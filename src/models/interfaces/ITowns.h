#pragma once
// The towns, as the rest of the game uses them.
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
        float passed = 0;  // progress of the cycle, 0 to 1
        bool isAuto = false;
    };
    virtual Cycle CycleOf(int /*building*/) { return {}; }
    // Town money waiting in a building. If isTaken is true, the building is emptied.
    virtual BigInteger BuildingIncome(int /*building*/, bool /*isTaken*/) { return {}; }
    virtual void OnCenterUpgraded() {}  // call it after changing the level of town 1's service centre
    virtual void OnPiecesAdded(int /*building*/) {}
    // SignIn(), OfflineReward(), OnOfflineRewardPaid() and SignOut() concern the town that the player is in. SignIn() computes what it has earned
    // since the last visit.
    struct Absence {
        BigInteger reward;
        int seconds = 0;
    };
    virtual Absence SignIn() { return {}; }
    // The reward for the last absence, together with earlier ones that the player hasn't taken.
    virtual BigInteger OfflineReward() { return {}; }
    virtual void OnOfflineRewardPaid() {}
    virtual void SignOut(bool /*isLeaving*/) {}
    virtual void Rebind(std::vector<TownInfo>&) {}  // call it when the player's records have been replaced
};

struct ITownBuildings : Tracked {
    virtual bool CanUpgradeAny() { return false; }             // whether the player can buy a level of a building in the current town
    virtual BigInteger GetIncome(int /*town*/) { return {}; }  // town money that is waiting in that town
};

// The town's shop shows its goods of the day, at most six, in cells of its own. A copy of a bought item rises from its cell.
struct ITownShop : Tracked {
    // Sets the cells' class and template in the list. Returns false to keep those of the shop.
    virtual bool ChooseCells(UGUIListAdapter&) { return false; }
    virtual GameObject* MakeRisingCopy(GameObject& /*parent*/, const ShopItemInfo&) { return nullptr; }
};

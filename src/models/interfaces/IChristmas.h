#pragma once
// The Christmas village, as the rest of the game uses it.
#include <vector>

#include "engine/numbers/BigInteger.h"
#include "models/interfaces/Service.h"

class RoomModel;
class WarehouseModel;
struct ChristmasInfo;

struct IChristmas : Tracked {
    virtual std::vector<RoomModel*> RoomModels() { return {}; }
    virtual WarehouseModel* GetWarehouseModel() { return nullptr; }
    virtual void OnGetMoney(const BigInteger&) {}  // counts earned Christmas coins for the village's missions
    virtual void UpgradeManager() {}               // counts a manager's new level for the village's missions
    virtual void Rebind(ChristmasInfo&) {}         // call it when the player's records have been replaced
};

struct IChristmasMissions : Tracked {
    virtual bool CanGetReward() { return false; }
};

// The shop of the Christmas village: packs that are offered one after the other while the event lasts.
struct IChristmasShop : Tracked {
    virtual double GetLeftTime() { return 0; }   // seconds until the event ends; 0: it isn't open
    virtual int CurPackBuyIndex() { return 0; }  // index of the pack that is offered now
    virtual void SetPackBuyIndex(int) {}
};

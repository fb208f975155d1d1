#pragma once
// The Christmas factory, as models, badges and shop ask it.
#include <vector>

#include "engine/numbers/BigInteger.h"
#include "models/interfaces/Service.h"

class RoomModel;
class WarehouseModel;
struct ChristmasInfo;

struct IChristmas : Tracked {
    virtual std::vector<RoomModel*> RoomModels() { return {}; }
    virtual WarehouseModel* GetWarehouseModel() { return nullptr; }
    virtual void OnGetMoney(const BigInteger&) {}  // earned while the event is open
    virtual void UpgradeManager() {}               // a manager of this world rose
    virtual void Rebind(ChristmasInfo&) {}         // the player's records are new
};

struct IChristmasMissions : Tracked {
    virtual bool CanGetReward() { return false; }
};

// Christmas has a ladder of packs as long as it lasts.
struct IChristmasShop : Tracked {
    virtual double GetLeftTime() { return 0; }  // seconds; 0: it isn't on
    virtual int CurPackBuyIndex() { return 0; }  // the one that can be taken now
    virtual void SetPackBuyIndex(int) {}
};

#pragma once
// The Christmas factory, as models, badges and shop ask it. Its world brings the answers; until then it is empty.
#include <optional>
#include <vector>

#include "core/Kinds.h"
#include "engine/Math.h"
#include "engine/numbers/BigInteger.h"
#include "models/neighbours/Neighbour.h"

class RoomModel;
struct ChristmasInfo;

struct IChristmas : Tracked {
    virtual std::vector<RoomModel*> RoomModels() { return {}; }
    virtual void OnGetMoney(const BigInteger&) {}  // earned while the event is open
    virtual void UpgradeManager() {}               // a manager of this world rose
    virtual void WarehouseCasesChanged() {}
    virtual void ShowLineAnimations(bool) {}       // the bingo board holds them while something lies over it
    virtual void Rebind(ChristmasInfo&) {}         // the player's records are new
    // Where vouchers fly to, while the world's main panel is open.
    virtual std::optional<Vector3> VoucherIcon() { return {}; }
};

struct IChristmasMissions : Tracked {
    virtual bool CanGetReward() { return false; }
};

// Christmas has a ladder of packs as long as it lasts.
struct IChristmasShop : Tracked {
    virtual double GetLeftTime() { return 0; }  // seconds; 0: it isn't on
};

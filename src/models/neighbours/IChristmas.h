#pragma once
// The Christmas factory, as models, badges and shop ask it. Its world brings the answers; until then it is empty.
#include <optional>
#include <vector>

#include "core/Kinds.h"
#include "engine/Math.h"
#include "engine/numbers/BigInteger.h"
#include "models/neighbours/Neighbour.h"

struct ChristmasInfo;

struct ISpecialMachine : Tracked {
    virtual int GetId() = 0;         // of the record
    virtual int GetMachineId() = 0;  // of the row
    virtual int GetPositionId() = 0;
    virtual SpecialSeafoodType GetSeaFoodType() = 0;
    virtual int GetProcessType() = 0;
    virtual bool IsUnlocked() = 0;
    virtual int UnlockNeedMachine() = 0;  // below 1: none
    virtual BigInteger GetUnlockCost() = 0;
    virtual int GetCurrentIncomeLv() = 0;
    virtual int GetNeedFishCount() = 0;
    virtual BigInteger GetCurrentIncomePerMin() = 0;
    virtual bool IsIncomeLvMax() = 0;
    virtual bool IsSpeedLvMax() = 0;
    virtual BigInteger GetCurrentIncomeLvUpCost() = 0;
    virtual BigInteger GetCurrentSpeedLvUpCost() = 0;
};

struct ISpecialWharf : Tracked {
    virtual int GetWharfId() = 0;
    virtual bool IsUnlock() = 0;
    virtual SpecialSeafoodType GetGenerateSeafoodType() = 0;
    virtual int GetFishAmount() = 0;
};

struct ISpecialRoom : Tracked {
    virtual int GetRoomId() = 0;
    virtual std::vector<ISpecialMachine*> Machines() = 0;
    virtual std::vector<ISpecialWharf*> Wharfs() = 0;
};

struct IChristmas : Tracked {
    virtual std::vector<ISpecialRoom*> RoomModels() { return {}; }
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

#pragma once
// Sends the forklifts from the warehouse to the market. Two times out of three, they bring seafood for the market line with the fewest
// crates on its shelves. The third time, they bring it for the line whose seafood the warehouse has most of.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "world/logistics/CarryTrip.h"

class MarketForkliftCom;
class WareHouseCom;

// The market's yard, where forklifts set crates down.
struct ICrateYard {
    virtual int GetOutsideRemainingCapcity() const = 0;       // free slots for crates
    virtual int FreeSlotsFor(SeafoodType seafood) const = 0;  // free slots for crates in the seafood's part of the yard
    virtual void Unload(SeafoodType seafood, int count, const WorldPose& from) = 0;

protected:
    ~ICrateYard() = default;
};

class MarketSupplyCom : public Component {
    REFLECTED
public:
    void Begin(ICrateYard& yard);  // call it when the market is built
    int CountInTransit() const;    // crates of the forklifts' current trips, loaded or not
    void Update() override;

private:
    void TrySend();
    MarketForkliftCom* GetEmptyForklift() const;
    int FreeSlotsFor(SeafoodType seafood) const;
    std::vector<SeafoodType> Offer(int room) const;
    SeafoodType GetMarketNeedSeafoodType();
    Ref<WareHouseCom> warehouse_;
    Ref<ICrateYard> yard_;
    std::vector<MarketForkliftCom*> forklifts_;
    int calls_ = 0;
    float time_ = 0;
};

#pragma once
// The forklifts between warehouse and market. They bring what the market lacks, and every third time what the warehouse has most of.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "world/logistics/CarryTrip.h"

class MarketForkliftCom;
class WareHouseCom;

// The market's yard, where crates are set down.
struct ICrateYard {
    virtual int GetOutsideRemainingCapcity() const = 0;         // crates that it has room for
    virtual int RoomFor(SeafoodType seafood) const = 0;         // the same in the part where this one lies
    virtual void Unload(SeafoodType seafood, int count, const WorldPose& from) = 0;

protected:
    ~ICrateYard() = default;
};

class MarketSupplyCom : public Component {
    REFLECTED
public:
    void Begin(ICrateYard& yard);  // once the market stands
    int OnTheWay() const;          // crates that are being brought now
    void Update() override;

private:
    void TrySend();
    MarketForkliftCom* GetEmptyForklift() const;
    int RoomFor(SeafoodType seafood) const;
    std::vector<SeafoodType> Offer(int room) const;
    SeafoodType GetMarketNeedSeafoodType();
    Ref<WareHouseCom> warehouse_;
    Ref<ICrateYard> yard_;
    std::vector<MarketForkliftCom*> forklifts_;
    int calls_ = 0;
    float time_ = 0;
};

#pragma once
// One way with goods, the same for everybody who carries: to what was claimed for him, then with it to who gets it, and home. A trip
// that ends early delivers nothing; what still lay on its heap is free again.
#include "core/BaseState.h"
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"
#include "engine/tween/Hop.h"
#include "world/logistics/CrateClaim.h"

// Who carries, on foot or on wheels.
struct ICarrier {
    virtual Routine GoTo(Vector3 place) = 0;
    virtual Routine Grab(CasesCom* load) = 0;
    virtual void EndTrip() = 0;  // with empty hands: he goes home and is free for another trip. This one is gone then.

protected:
    ~ICarrier() = default;
};

class CarryTrip : public BaseState {
public:
    struct Delivery {
        SeafoodType seafood;
        int count;
        BigInteger price;  // of one
        ProcessType stage = ProcessType::Raw;
        WorldPose from;  // there it was held
    };
    CarryTrip(ICarrier& carrier, CrateClaim goods, Vector3 from, Vector3 to, Callback<void(const Delivery&)> deliver);
    int Count() const { return count_; }
    SeafoodType Seafood() const { return goods_.Seafood(); }
    void StopAction();  // it has become pointless

    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override;

private:
    Routine Run();
    void NormalStopAction();  // he is there
    ICarrier& carrier_;
    CrateClaim goods_;
    int count_;
    Vector3 from_, to_;
    Callback<void(const Delivery&)> deliver_;
    Ref<CasesCom> load_;
};

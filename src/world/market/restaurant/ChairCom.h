#pragma once
// A seat at the dish belt. Its guest takes dishes from the belt, eats, pays, and may leave a tip.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class EmptyCasesCom;
class Particles;
class ResidentCom;
class SushiBeltCom;
class SushiCom;
class TipsCom;

class ChairCom : public Component {
    REFLECTED
public:
    void Init(SushiBeltCom& belt);
    void GetWorker(ResidentCom& guest);  // the guest comes, eats and goes home
    bool isWorkerFull() const { return bool(guest_); }  // a guest sits here or is on the way
    bool isFull() const { return isWorkerFull() || tips_; }
    bool isSeated() const { return isWorkerFull() && isSeated_; }
    TipsCom* Tips() const { return tips_.Get(); }

private:
    Routine Serve();
    Vector3 PositionBehind() const { return Object()->Position() - Object()->Forward(); }
    void Hop(Vector3 place);
    Routine SitDown();
    Routine Eat(Ref<EmptyCasesCom> plate);
    Routine Leave();
    EmptyCasesCom* NextDish() const;
    void ShowCrumbs(bool on);
    void Pay(const BigInteger& price);
    void LeaveTip();
    Ref<SushiBeltCom> belt_;
    Ref<ResidentCom> guest_;
    Ref<TipsCom> tips_;
    Ref<Particles> crumbs_;
    SeafoodType best_ = SeafoodType::Salmon;  // the most valuable seafood that the guest has eaten
    BigInteger meal_;                         // price of all dishes that the guest has eaten
    float beltPosition_ = 0;                  // metres along the belt
    bool isSeated_ = false;
};

// A guest's tip at a seat, in building points. The player or the waiter can take it. After the restaurant's tutorial, it disappears when
// the next guest sits down.
class TipsCom : public Component, public IOnClick {
    REFLECTED
public:
    void Set(BigInteger reward) { reward_ = std::move(reward); }
    void OnClick() override;
    void Collect();  // pays the tip and removes it
    void Remove();  // removes the tip without paying it
    Vector3 PositionBeside() const;  // where the waiter stands to take the tip: beside the seat
    static bool IsInView(Vector3 place);

private:
    BigInteger reward_;
};

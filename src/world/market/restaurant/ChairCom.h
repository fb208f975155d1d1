#pragma once
// A seat at the dish belt. Its guest takes dishes from the plates that pass, eats and pays, and may leave a tip behind.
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
    void GetWorker(ResidentCom& guest);  // he comes, eats what he wants, and goes home
    bool isWorkerFull() const { return bool(guest_); }  // somebody sits here or is on his way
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
    SeafoodType best_ = SeafoodType::Salmon;  // the finest that he has eaten
    BigInteger meal_;                         // what all of it cost
    float beltPosition_ = 0;                  // on the belt
    bool isSeated_ = false;
};

// What a guest leaves on his place: construction points for whoever takes them first.
class TipsCom : public Component, public IOnClick {
    REFLECTED
public:
    void Set(BigInteger reward) { reward_ = std::move(reward); }
    void OnClick() override;
    void Collect();  // without a sound
    void Remove();  // unpaid
    Vector3 PositionBeside() const;  // where somebody stands who takes them: not on the seat
    static bool IsInView(Vector3 place);

private:
    BigInteger reward_;
};

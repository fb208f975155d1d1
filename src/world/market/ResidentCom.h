#pragma once
// Somebody from the village. He walks to the square, decides there whether he buys at the market or eats at the restaurant, and goes home when
// he is done, or when nobody has time for him. Whoever serves him hears of his arrival: Events::OnResidentArriveMarket, [him].
#include "core/Kinds.h"
#include "world/logistics/WorkerBaseCom.h"

class MarketRoomModel;
struct WorldPose;

class ResidentCom : public WorkerBaseCom {
    REFLECTED
public:
    // One who has stayed at home so far.
    static ResidentCom* Call();
    static std::string AnyLook();  // a model
    // Sets off within a second: out of the house, from behind its door to the place before it, and on to the square.
    void Visit(MarketRoomModel& house, Vector3 inside, Vector3 door, Vector3 square);
    void GoHome(bool isSorry = false);  // from wherever he is

    HouseType Goal() const { return goal_; }
    bool CanInside() const { return canInside_; }  // false: he only looks at what isn't open yet
    int GetBuyNum() const;                         // crates to buy, or dishes to eat: drawn anew each time
    void Take(SeafoodType seafood, const WorldPose& from);  // carries it home
    bool isOnTutorial = false;                     // the one whom a new player is shown

private:
    struct Outing;
    void SetOff();
    void StepAside();
    void Arrive();
    Routine Leave();
    Ref<MarketRoomModel> house_;
    Vector3 inside_{0, 0, 0}, door_{0, 0, 0};
    HouseType goal_ = HouseType::Market;
    bool canInside_ = true, isKnown_ = false;
};

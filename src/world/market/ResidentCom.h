#pragma once
// A resident of a village. They walk to the square, decide there whether to buy at the market or to eat at the restaurant, and go home
// afterwards, or if nobody can serve them. Their arrival at the square triggers Events::OnResidentArriveMarket with [resident].
#include "core/Kinds.h"
#include "world/logistics/WorkerBaseCom.h"

class MarketRoomModel;
struct WorldPose;

class ResidentCom : public WorkerBaseCom {
    REFLECTED
public:
    // Returns a resident who is at home, or a new one.
    static ResidentCom* TakeResident();
    static std::string RandomLook();  // returns the name of a random model
    // Leaves the house within a second: from `inside`, behind the door, to `door`, in front of it, and on to the square.
    void Visit(MarketRoomModel& house, Vector3 inside, Vector3 door, Vector3 square);
    void GoHome(bool isSorry = false);  // walks home from the current position

    HouseType Goal() const { return goal_; }
    bool CanInside() const { return canInside_; }  // false: the restaurant isn't open to this resident yet
    int GetBuyNum() const;                         // crates to buy or dishes to eat; random at each call
    void Take(SeafoodType seafood, const WorldPose& from);  // the seafood hops into the resident's hands from the pose `from`
    bool isOnTutorial = false;                              // whether the market's tutorial shows this resident

private:
    struct Outing;
    void SetOff();
    void AvoidOthers();
    void Arrive();
    Routine Leave();
    Ref<MarketRoomModel> house_;
    Vector3 inside_{0, 0, 0}, door_{0, 0, 0};
    HouseType goal_ = HouseType::Market;
    bool canInside_ = true, isKnown_ = false;
};

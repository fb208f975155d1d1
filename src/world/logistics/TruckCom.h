#pragma once
// The vehicle that takes an order away: a truck, or a ship in the starter harbour. It comes when an order is accepted, or earlier if it is
// called, waits until the porters have loaded it, and leaves when the order ends.
#include <optional>

#include "engine/scene/Object.h"
#include "engine/tween/Hop.h"

class CasesCom;
class EventArgs;
class GridLayoutGroup3DCom;
class OrderManager;
class WorldText;
enum class EOrderState;
enum class ProcessType;
enum class SeafoodType;
struct OrderInfo;

class TruckCom : public Component {
    REFLECTED
public:
    void Init(OrderManager& desk);
    void Come();  // calls the vehicle before the order is accepted
    bool IsThere() const { return isThere_; }
    Signal<>& OnReady() { return ready_; }                                // called when the vehicle may need boxes; TryGetSeafoodType() tells whether it does
    bool TryGetSeafoodType(SeafoodType& type, ProcessType& stage) const;  // what the vehicle needs now; false: nothing
    int Missing() const;
    bool IsRealFull() const { return Missing() == 0; }
    bool IsFull(int onTheWay) const { return onTheWay >= Missing(); }  // whether the vehicle will be full when these boxes arrive
    void OpenOrderPanel();
    int RealCurrent() const;  // boxes that porters have brought; 0 except in EOrderState::Delivery
    int Full() const;         // boxes that the order needs; 0 except in EOrderState::Delivery

private:
    const OrderInfo* Current() const;
    CasesCom* MakeCrate(SeafoodType seafood) const;
    void OnOrderStateChange(EOrderState state);
    void OnTruckAddCase(const EventArgs& args);
    void ShowState(EOrderState state);
    void ShowComplete(bool on);
    void DriveIn();
    void TruckReset();  // drives away, then jumps to its start while it is out of view
    void GoHome();
    void Arrive();
    Routine WaitForPeople(Tween drive);
    void Open(float angle, float seconds);
    void Load(SeafoodType seafood, int count, std::optional<WorldPose> from = {});
    void Ship(SeafoodType seafood, int count, const WorldPose& from);
    void CheckFull();
    Vector3 Place(Vector3 local) const;

    Ref<OrderManager> desk_;
    Vector3 waitPos_{0, 0, 0};
    std::vector<Vector3> way_;              // route away from waitPos_; both are local to the parent
    Vector3 beltFrom_{0, 0, 0}, beltTo_{0, 0, 0};  // ends of the loading belt; equal if the porters load the vehicle
    std::string horn_ = "order_car_come";
    Ref<GridLayoutGroup3DCom> caseHeap_;
    Ref<GameObject> leftBackDoor_, rightBackDoor_, completer_;
    Ref<WorldText> text_;
    Vector3 home_{0, 0, 0}, homeAngles_{0, 0, 0};
    Tween drive_;
    bool isCalled_ = false, isThere_ = false;
    Signal<> ready_;
};

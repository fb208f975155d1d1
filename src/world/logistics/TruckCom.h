#pragma once
// What takes an order away: a truck, or a ship in the starter harbour. It comes when an order is accepted, or called earlier, waits until
// the porters have loaded it, and leaves when the order is done with.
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
    void Come();  // to a customer who has only asked so far
    bool IsThere() const { return isThere_; }
    Signal<>& OnReady() { return ready_; }  // it stands there and wants more
    bool TryGetSeafoodType(SeafoodType& type, ProcessType& stage) const;  // what it wants now; false: nothing
    int Missing() const;
    bool IsRealFull() const { return Missing() == 0; }
    bool IsFull(int onTheWay) const { return onTheWay >= Missing(); }  // once these boxes are there, too
    void OpenOrderPanel();
    int RealCurrent() const;  // boxes on board of an order that is being delivered
    int Full() const;         // and how many it wants

private:
    const OrderInfo* Current() const;
    CasesCom* MakeCrate(SeafoodType seafood) const;
    void OnOrderStateChange(EOrderState state);
    void OnTruckAddCase(const EventArgs& args);
    void ShowState(EOrderState state);
    void ShowComplete(bool on);
    void DriveIn();
    void TruckReset();  // away, and unseen back to where it starts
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
    std::vector<Vector3> way_;              // away from there; both within what it stands in
    Vector3 beltFrom_{0, 0, 0}, beltTo_{0, 0, 0};  // where crates ride on board; none when porters put them there
    std::string horn_ = "order_car_come";
    Ref<GridLayoutGroup3DCom> caseHeap_;
    Ref<GameObject> leftBackDoor_, rightBackDoor_, completer_;
    Ref<WorldText> text_;
    Vector3 home_{0, 0, 0}, homeAngles_{0, 0, 0};
    Tween drive_;
    bool isCalled_ = false, isThere_ = false;
    Signal<> ready_;
};

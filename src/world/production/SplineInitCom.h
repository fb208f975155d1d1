#pragma once
// The root of a chapter's factory. It brings up all rooms in their order, then what serves them all, and finds machines, wharves and
// managers for everybody else.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EventArgs;
class ManagerPeopleCom;
class MarketManagerCom;
class ProcessingMachineCom;
class RestaurantManagerCom;
class RoomCom;
class WharfCom;
enum class SeafoodType;

class SplineInitCom : public Component {
    REFLECTED
public:
    static SplineInitCom* inst();  // of the loaded scene, set up; none where there is no factory
    static bool IsInitializeAll();
    void Init();

    // None, and a line in the log, when the chapter has no such thing.
    ProcessingMachineCom* GetMachineComById(int id) const;
    ManagerPeopleCom* GetMachinePeopleComById(int id) const;
    WharfCom* GetWharfComById(int id) const;
    WharfCom* GetWharfComByType(SeafoodType type) const;
    ManagerPeopleCom* GetShipManagerPeopleComById(int id) const;
    WharfCom* GetRandomWharf() const;  // an unlocked one, or else the first

    const std::vector<RoomCom*>& GetRoomComs() const { return roomComList_; }
    MarketManagerCom* GetMarketManagerCom() const { return marketManager_.Get(); }
    RestaurantManagerCom* GetRestaurantManagerCom() const { return restaurantManager_.Get(); }
    const std::vector<Vector3>& vipManMovePoint() const { return vipManMovePoint_; }

    // Places for the camera, by id. The first one told under an id stays.
    static void AddMachineVector(int id, Vector3 position);
    static void AddMarketRoomVector(int id, Vector3 position);
    static void AddMarketSellVector(int id, Vector3 position);
    // Under this id, or the next one there is in that direction; past the last one comes the first.
    static Vector3 GetMarketRoomPos(int& id, bool isAdd);
    static Vector3 GetMarketSellPos(int& id, bool isAdd);
    static void ZoomCameraToMachine();  // glides to the machine that earns most, once in a run of the game

    void OnDestroy() override;

private:
    void OnRoomUnlock(const EventArgs& args);
    void OnWharfUnlock(const EventArgs& args);
    static void ShowBeltHint(WharfCom& wharf);
    Routine PointAtMachine();
    void BuildRooms();
    void BuildTown();
    void LinkTargets();
    std::vector<RoomCom*> roomComList_;
    std::vector<Vector3> vipManMovePoint_;
    Ref<MarketManagerCom> marketManager_;
    Ref<RestaurantManagerCom> restaurantManager_;
    bool isInit_ = false;
};

#pragma once
// The root of a chapter's factory. It sets up the unlocked rooms, then everything that the rooms share, and finds machines, wharves and
// managers for other code.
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
    static SplineInitCom* inst();  // the loaded scene's factory, set up if necessary; null if none
    static bool IsInitializeAll();
    void Init();

    // Return null if the unlocked rooms have no such object. A missing machine or wharf is also logged as an error.
    ProcessingMachineCom* GetMachineComById(int id) const;
    ManagerPeopleCom* GetMachinePeopleComById(int id) const;
    WharfCom* GetWharfComById(int id) const;
    WharfCom* GetWharfComByType(SeafoodType type) const;
    ManagerPeopleCom* GetShipManagerPeopleComById(int id) const;
    WharfCom* GetRandomWharf() const;  // a random unlocked wharf; the first one if all are locked

    const std::vector<RoomCom*>& GetRoomComs() const { return roomComList_; }
    MarketManagerCom* GetMarketManagerCom() const { return marketManager_.Get(); }
    RestaurantManagerCom* GetRestaurantManagerCom() const { return restaurantManager_.Get(); }
    const std::vector<Vector3>& vipManMovePoint() const { return vipManMovePoint_; }

    // Positions for the camera, by id. The first position that is added for an id stays.
    static void AddMachineVector(int id, Vector3 position);
    static void AddMarketRoomVector(int id, Vector3 position);
    static void AddMarketSellVector(int id, Vector3 position);
    // Returns the position with this id. If no position has this id, the next higher id (`isAdd`) or the next lower id is used. After the
    // last id, the search continues at the other end. Sets `id` to the id that was found.
    static Vector3 GetMarketRoomPos(int& id, bool isAdd);
    static Vector3 GetMarketSellPos(int& id, bool isAdd);
    // Shows the highest-earning machine, at most once after the game starts, and not if the scene began with the whole place in view.
    static void ZoomCameraToMachine();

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

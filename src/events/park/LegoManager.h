#pragma once
// Sets up the rides and brings their visitors: about every 40 seconds, one group from the shell huts and one by bus.
#include "engine/scene/Object.h"

class LegoBusCom;
class LegoMachineBaseCom;
class VisitorManager;

class LegoManager : public Component {
    REFLECTED
public:
    static constexpr int MaxTurn = 15, CountPerTurn = 2;  // number of groups, and visitors of each ride in one group
    static constexpr float GapTimeTwiceTurn = 40;         // seconds between two buses; tokens shorten this time
    void Initialize();
    LegoMachineBaseCom* GetMachineComById(int id) const;
    void BuildingRegister(LegoMachineBaseCom& ride);  // adds thirty visitors for this ride, two to each group
    static void LookAt(int ride);                     // moves the camera to the ride
    static void Visit(int ride);                      // moves the camera to the ride and taps it

private:
    void OnBusArrive();
    void OnTokenBuffUpdate();
    Ref<GameObject> buildingsRoot, originalAdult, originalChild, busDoors;
    Ref<VisitorManager> groups;
    Ref<LegoBusCom> bus;
};

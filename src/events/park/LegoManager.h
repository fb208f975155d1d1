#pragma once
// Brings the rides to life and their guests to them: every forty seconds a group from the hermit crabs' houses, and one by bus.
#include "engine/scene/Object.h"

class LegoBusCom;
class LegoMachineBaseCom;
class VisitorManager;

class LegoManager : public Component {
    REFLECTED
public:
    static constexpr int MaxTurn = 15, CountPerTurn = 2;  // groups, and how many guests of each ride are in one
    static constexpr float GapTimeTwiceTurn = 40;         // seconds between two groups from the same place
    void Initialize();
    LegoMachineBaseCom* GetMachineComById(int id) const;
    void BuildingRegister(LegoMachineBaseCom& ride);  // thirty guests, two in each group
    static void LookAt(int ride);                     // the camera goes there
    static void Visit(int ride);                      // the camera goes there, and it is tapped

private:
    void OnBusArrive();
    void OnTokenBuffUpdate();
    Ref<GameObject> buildingsRoot, originalVisitor, busDoors;
    Ref<VisitorManager> groups;
    Ref<LegoBusCom> bus;
};

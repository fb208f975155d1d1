#pragma once
// The root of the Christmas village: its factory, its great tree and whoever comes to see it.
#include "world/WorldRoot.h"
#include "world/production/FactoryRooms.h"

class ChristmasAreaManagerCom;
class EventArgs;
class ManagerPeopleCom;

class ChristmasInitCom : public WorldRoot {
    LISTED
public:
    static ChristmasInitCom* Inst();  // of the loaded scene, or none
    // None, and a line in the log, when there is no such thing.
    ProcessingMachineCom* MachineById(int id) const { return FactoryRooms::MachineById(rooms_, id); }
    WharfCom* WharfById(int id) const { return FactoryRooms::WharfById(rooms_, id); }
    const FactoryRooms::Rooms& Rooms() const { return rooms_; }
    static GameObject* PostOf(int managerId);  // where he works; none: he can't be seen

protected:
    void Build() override;
    std::string Music() const override { return "BGMChristmas1"; }
    bool HearsSea() const override { return true; }

private:
    void Welcome();
    void PointAtMachine();
    Routine GrowTree();
    FactoryRooms::Rooms rooms_;
    Ref<ChristmasAreaManagerCom> tree_;
    Routine growing_;
};

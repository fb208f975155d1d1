#pragma once
// The root of the Christmas village: its factory, its great tree and whoever comes to see it.
#include "world/WorldRoot.h"
#include "world/production/FactoryRooms.h"

class ChristmasAreaManagerCom;
class ChristmasManagersCtrlCom;
class ManagerPeopleCom;

class ChristmasInitCom : public WorldRoot {
    REFLECTED
public:
    static ChristmasInitCom* inst();  // of the loaded scene, or none
    // None, and a line in the log, when there is no such thing.
    ProcessingMachineCom* GetMachineComById(int id) const { return FactoryRooms::MachineById(rooms_, id); }
    ManagerPeopleCom* GetMachinePeopleComById(int id) const;
    ManagerPeopleCom* GetShipManagerPeopleComById(int id) const;
    static GameObject* PostOf(int managerId);  // where he works, or will
    ChristmasManagersCtrlCom* managersCtrl() const { return managersCtrl_.Get(); }

    // Where the camera finds each machine. The first place told under an id stays.
    static void AddMchineVector(int id, Vector3 machine, bool isUnlock);
    // Of the machine with this id, or else of the next one in that direction that stands already, round and round; none when none does.
    static std::optional<Vector3> GetMachinePos(int& id, bool isAdd);

protected:
    void Build() override;
    std::string Music() const override { return "BGMChristmas1"; }
    bool HearsSea() const override { return true; }

private:
    void Welcome();
    void PointAtMachine();
    Routine ShowBeginning();
    Routine GrowTree();
    FactoryRooms::Rooms rooms_;
    Ref<ChristmasManagersCtrlCom> managersCtrl_;
    Ref<ChristmasAreaManagerCom> tree_;
    Routine growing_, showing_;
};

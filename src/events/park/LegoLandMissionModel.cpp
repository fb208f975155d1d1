/*
 * Connects the shared event mission to the park: it supplies the texts and pictures of this world,
 * the saved record, the levels of rides and the end of the event. The record is found by index,
 * the ride by id.
 */
#include "events/park/LegoLandMissionModel.h"

#include "data/records/EventMissionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "ui/management/ManagerPanel.h"

static constexpr EventMission::World ParkMissionWorld{.type = GameType::LegoLand,
                                                      .name = "LegoLand",
                                                      .buildingName = "LegoLand_Machine_",
                                                      .buildingPicture = "Event/LegoLand/machine_0",
                                                      .moneyPicture = "Event/LegoLand/task_coins",
                                                      .dicePicture = "Event/LegoLand/task_dices",
                                                      .canExceedTarget = true};

LegoLandMissionModel::LegoLandMissionModel(size_t index, const LegoMissionData& row) : EventMission(ParkMissionWorld, Rules::Of(row, row.MachineId)), index_(index) {}

int LegoLandMissionModel::BuildingLevel(int building) const {
    const LegoLandMachineModel* ride = LegoLandModel::Inst().GetMachineModel(building);
    // An unknown ride counts like a locked one, with level 0.
    return ride ? ride->Lv() : 0;
}

bool LegoLandMissionModel::IsPast() const { return LegoLandModel::Inst().IsPast(); }
SailingMissionInfo& LegoLandMissionModel::Record() const { return LegoLandModel::Inst().Info().missions.at(index_); }

// JumpMission() relies on this choice: of these three goals, the manager's level opens a panel,
// and the other two have a ride to visit.
bool LegoLandMissionModel::CanJumpMission() const {
    MissionTargetType goal = GetMissionTargetType();
    return goal == MissionTargetType::UnlockBuilding || goal == MissionTargetType::UpgradeBuilding || goal == MissionTargetType::ManagerLevel;
}
void LegoLandMissionModel::JumpMission() {
    if (GetMissionTargetType() == MissionTargetType::ManagerLevel) Mgr::uiMgr()->Add<ManagerPanel>();
    else LegoManager::Visit(BuildingId());
}

int LegoLandMissionModel::CompareTo(const LegoLandMissionModel& other) const {
    // Tuples compare from left to right, so LineId() decides only between missions with the same
    // update type.
    auto order = std::tuple(GetMissionUpdateType(), LineId()) <=> std::tuple(other.GetMissionUpdateType(), other.LineId());
    // Turns the ordering into -1, 0 or 1; the comparison with 0 gives 1 or 0 for the rest.
    return order < 0 ? -1 : order > 0;
}

#include "events/park/LegoLandMissionModel.h"

#include "events/park/LegoLandModel.h"

static constexpr EventTask::World Park{.type = GameType::LegoLand,
                                       .name = "LegoLand",
                                       .buildingName = "LegoLand_Machine_",
                                       .buildingPicture = "Event/LegoLand/machine_0",
                                       .moneyPicture = "Event/LegoLand/task_coins",
                                       .dicePicture = "Event/LegoLand/task_dices",
                                       .countsOn = true};

LegoLandMissionModel::LegoLandMissionModel(LegoLandMissionInfo& record, const LegoMissionData& row) : EventTask(Park, Rules::Of(row, row.MachineId)), record_(record) {}

int LegoLandMissionModel::BuildingLevel(int building) const {
    const LegoLandMachineModel* ride = LegoLandModel::Inst().GetMachineModel(building);
    return ride ? ride->Lv() : 0;
}

#include "events/aquarium/AquariumMissionModel.h"

#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumModel.h"

static constexpr EventTask::World Aquarium{.type = GameType::Aquarium,
                                           .name = "Aquarium",
                                           .buildingName = "Aquarium_Building_",
                                           .buildingPicture = "Event/AquariumMission/task_building_0",
                                           .moneyPicture = "Event/AquariumMission/task_coins",
                                           .dicePicture = "Event/AquariumMission/task_dices"};

AquariumMissionModel::AquariumMissionModel(AquariumModel& aquarium, size_t place, const GalleryMissionData& row)
    : EventTask(Aquarium, Rules::Of(row, row.GalleryId)), aquarium_(aquarium), place_(place) {}

SailingMissionInfo& AquariumMissionModel::Record() const { return aquarium_.Info().missions.at(place_); }

int AquariumMissionModel::BuildingLevel(int building) const {
    const AquariumBuildingModel* hall = aquarium_.GetBuildingById(building);
    return hall ? hall->Lv() : 0;
}

#include "events/aquarium/AquariumMissionModel.h"

#include "data/records/AquariumInfo.h"
#include "data/records/EventMissionInfo.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumModel.h"
#include "events/aquarium/AquariumSystem.h"

static constexpr EventTask::World AquariumTasks{.type = GameType::Aquarium,
                                                .name = "Aquarium",
                                                .buildingName = "Aquarium_Building_",
                                                .buildingPicture = "Event/AquariumMission/task_building_0",
                                                .moneyPicture = "Event/AquariumMission/task_coins",
                                                .dicePicture = "Event/AquariumMission/task_dices"};

AquariumMissionModel::AquariumMissionModel(AquariumModel& aquarium, size_t place, const GalleryMissionData& row)
    : EventTask(AquariumTasks, Rules::Of(row, row.GalleryId)), aquarium_(aquarium), place_(place) {}

SailingMissionInfo& AquariumMissionModel::Record() const { return aquarium_.Info().missions.at(place_); }

int AquariumMissionModel::BuildingLevel(int building) const {
    const AquariumBuildingModel* hall = aquarium_.GetAquariumBuildingModelById(building);
    return hall ? hall->Lv() : 0;
}

bool AquariumMissionModel::IsPast() const { return AquariumSystem::Inst().IsPast(); }

void AquariumMissionModel::UpdateMission() {
    Record().currentProgress = "0";
    Record().getReward = false;
}

int AquariumMissionModel::GetProgressRank() const { return (CurrentValue() / TargetValue()).ToInt(); }

int AquariumMissionModel::CompareTo(const AquariumMissionModel& other) const {
    auto rank = [](const AquariumMissionModel& task) {
        return std::tuple(task.IsFinish(), task.IsFinish() ? 0 : -task.GetProgressRank(), task.GetMissionUpdateType(), task.GetId());
    };
    auto mine = rank(*this), others = rank(other);
    return mine < others ? -1 : mine > others;
}

// ---------------------------------------------------------------- in a list of missions of all kinds
std::string AquariumMissionModel::GetTittleStr() const { return KindOf(GetMissionUpdateType() == MissionUpdateType::LINE_3); }
std::string AquariumMissionModel::GetTargetStr() const { return GetTaskDescribe(); }
std::string AquariumMissionModel::GetBg() const { return PlateOf(GetMissionUpdateType() != MissionUpdateType::LINE_1); }

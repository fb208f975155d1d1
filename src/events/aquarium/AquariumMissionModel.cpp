#include "events/aquarium/AquariumMissionModel.h"

#include "data/records/AquariumInfo.h"
#include "data/records/EventMissionInfo.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumModel.h"
#include "events/aquarium/AquariumSystem.h"

static constexpr EventMission::World AquariumMissionWorld{.type = GameType::Aquarium,
                                                .name = "Aquarium",
                                                .buildingName = "Aquarium_Building_",
                                                .buildingPicture = "Event/AquariumMission/task_building_0",
                                                .moneyPicture = "Event/AquariumMission/task_coins",
                                                .dicePicture = "Event/AquariumMission/task_dices"};

AquariumMissionModel::AquariumMissionModel(AquariumModel& aquarium, size_t index, const GalleryMissionData& row)
    : EventMission(AquariumMissionWorld, Rules::Of(row, row.GalleryId)), aquarium_(aquarium), index_(index) {}

SailingMissionInfo& AquariumMissionModel::Record() const { return aquarium_.Info().missions.at(index_); }

int AquariumMissionModel::BuildingLevel(int building) const {
    const AquariumBuildingModel* tank = aquarium_.GetAquariumBuildingModelById(building);
    return tank ? tank->Lv() : 0;
}

bool AquariumMissionModel::IsPast() const { return AquariumSystem::Inst().IsPast(); }

void AquariumMissionModel::UpdateMission() {
    Record().currentProgress = "0";
    Record().getReward = false;
}

int AquariumMissionModel::GetProgressRank() const { return (CurrentValue() / TargetValue()).ToInt(); }

int AquariumMissionModel::CompareTo(const AquariumMissionModel& other) const {
    auto rank = [](const AquariumMissionModel& mission) {
        return std::tuple(mission.IsFinish(), mission.IsFinish() ? 0 : -mission.GetProgressRank(), mission.GetMissionUpdateType(), mission.GetId());
    };
    auto mine = rank(*this), others = rank(other);
    return mine < others ? -1 : mine > others;
}

// ---------------------------------------------------------------- IMissionItem
std::string AquariumMissionModel::GetTittleStr() const { return KindOf(GetMissionUpdateType() == MissionUpdateType::LINE_3); }
std::string AquariumMissionModel::GetTargetStr() const { return GetTaskDescribe(); }
std::string AquariumMissionModel::GetBg() const { return PlateOf(GetMissionUpdateType() != MissionUpdateType::LINE_1); }

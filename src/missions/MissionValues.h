#pragma once
// The progress of missions about something that the player keeps, such as levels, machines, wharves and managers.
#include <optional>

class MissionModel;

std::optional<int> ReachedValue(const MissionModel& mission);  // nullopt if the mission counts events instead, or if its object is missing
int BenchOf(const MissionModel& mission);                      // id of the mission's cooking bench; 1 if the mission accepts any bench

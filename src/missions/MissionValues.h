#pragma once
// Computes a mission's progress from the state of the game, for example from levels, machines, wharves or managers.
#include <optional>

class MissionModel;

std::optional<int> ReachedValue(const MissionModel& mission);  // nullopt if the mission's progress can't be read from the game's state
int BenchOf(const MissionModel& mission);                      // id of the mission's cooking bench; 1 if the mission accepts any bench

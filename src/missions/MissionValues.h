#pragma once
// How far a mission is by what the player has, for those that ask for something that stays: levels, machines, wharves, managers.
#include <optional>

class MissionModel;

std::optional<int> ReachedValue(const MissionModel& mission);  // none for those that are counted, and while its object is missing
int BenchOf(const MissionModel& mission);                      // the cooking bench it asks for; any is the first

#pragma once
// Where a mission leads: the panel or the place in the harbour where the player brings it on.
class MissionModel;

namespace MissionNavigation {
bool CanGOTO(const MissionModel& mission, bool isForce);  // force: also when the coins are missing
bool Go(const MissionModel& mission);                     // false when it leads nowhere now: what was open stays
}  // namespace MissionNavigation

#pragma once
// Opens the panel or the place where the player can make progress with a mission.
class MissionModel;

namespace MissionNavigation {
// Whether Go() is allowed now. `isForce` skips the checks that a machine can be built and that market and restaurant are open.
bool CanGOTO(const MissionModel& mission, bool isForce);
bool Go(const MissionModel& mission);  // false if there is nothing to open now
}  // namespace MissionNavigation

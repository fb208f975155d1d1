#pragma once
// What the roots of all factories do with their rooms.
#include <map>
#include <optional>
#include <vector>

#include "engine/Math.h"

class ProcessingMachineCom;
class RoomCom;
class WharfCom;

namespace FactoryRooms {
using Rooms = std::vector<RoomCom*>;
std::vector<ProcessingMachineCom*> Machines(const Rooms& rooms);
std::vector<WharfCom*> Wharves(const Rooms& rooms);
void Link(const Rooms& rooms);  // panels step from one to the next, round and round
// None, and a line in the log, when there is no such thing.
ProcessingMachineCom* MachineById(const Rooms& rooms, int id);
WharfCom* WharfById(const Rooms& rooms, int id);
void PointAt(ProcessingMachineCom* machine);  // the arrow beside what is worth raising now; none takes it away

// Places for the camera, by id.
using Places = std::map<int, Vector3>;
// Under this id, or the next one there is in that direction; past the last one comes the first.
std::optional<Vector3> PlaceAt(const Places& places, int& id, bool isAdd);
}  // namespace FactoryRooms

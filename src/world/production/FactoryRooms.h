#pragma once
// Functions for the rooms of a factory, which the roots of all factories share.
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
void Link(const Rooms& rooms);  // links the machines and the wharves, so that panels can step from one to the next, round and round
// Return null and log an error if there is no such object.
ProcessingMachineCom* MachineById(const Rooms& rooms, int id);
WharfCom* WharfById(const Rooms& rooms, int id);
void PointAt(ProcessingMachineCom* machine);  // shows an arrow beside the machine that is worth an upgrade; null hides it

// Positions for the camera, by id.
using Places = std::map<int, Vector3>;
// The position with this id; if there is none, the next one in that direction, round and round. Changes `id` to the one found.
std::optional<Vector3> PlaceAt(const Places& places, int& id, bool isAdd);
}  // namespace FactoryRooms

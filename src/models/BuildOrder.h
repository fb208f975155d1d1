#pragma once
// Finds what must be built before something else. In the harbour, a line needs the line before it and a working machine there; on an open
// line, each machine needs the one before it. In the Christmas village, lines open automatically with a machine.
#include <optional>
#include <variant>

class MachineModel;
class WharfModel;

namespace BuildOrder {
using Site = std::variant<WharfModel*, MachineModel*>;
// The line or machine that must be built next before this one; empty if this one can be bought.
std::optional<Site> Missing(WharfModel& line);
std::optional<Site> Missing(MachineModel& machine);
// The line or machine that can be built now on the way to `wanted`; `wanted` itself if nothing is missing.
Site First(Site wanted);
}  // namespace BuildOrder

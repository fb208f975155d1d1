#pragma once
// Finds what must be built before something else. In the harbour, a line needs the line before it and one of that line's machines; on an
// open line, each machine needs the one before it. In the Christmas village, the first line is open from the start; each other line opens
// automatically when a certain machine is built.
#include <optional>
#include <variant>

class MachineModel;
class WharfModel;

namespace BuildOrder {
using Site = std::variant<WharfModel*, MachineModel*>;
// The line or machine that must be built directly before this one; empty if nothing is missing.
std::optional<Site> Missing(WharfModel& line);
std::optional<Site> Missing(MachineModel& machine);
// The line or machine that can be built now on the way to `wanted`; `wanted` itself if nothing is missing.
Site First(Site wanted);
}  // namespace BuildOrder

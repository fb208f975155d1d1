#pragma once
// What has to stand before something else can be built. A harbour's lines open one after another, each when a machine of the line before it
// works, and on an open line one machine follows the other. In the village lines open by themselves with a machine.
#include <optional>
#include <variant>

class MachineModel;
class WharfModel;

namespace BuildOrder {
using Site = std::variant<WharfModel*, MachineModel*>;
// What is missing next; nothing when it can be bought.
std::optional<Site> Missing(WharfModel& line);
std::optional<Site> Missing(MachineModel& machine);
// Where to begin on the way to it; in the end it is that itself.
Site First(Site wanted);
}  // namespace BuildOrder

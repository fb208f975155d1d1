#pragma once
// The web, reached from everywhere. Goes with Device::NetworkReachable().
class Downloads;
class Http;

namespace Net {
Http& Web();
Downloads& Files();  // into the player's folder
void Step();         // answers arrive
}  // namespace Net

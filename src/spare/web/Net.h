#pragma once
// The web, reached from everywhere. Goes with Device::NetworkReachable(). Answers arrive at a frame's beginning.
class Downloads;
class Http;

namespace Net {
Http& Web();
Downloads& Files();  // into the player's folder
}  // namespace Net

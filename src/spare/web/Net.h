#pragma once
// The web, for all code. It works while Device::NetworkReachable() is true. Answers arrive at the beginning of a frame.
class Downloads;
class Http;

namespace Net {
Http& Web();
Downloads& Files();  // saves into the player's folder
}  // namespace Net

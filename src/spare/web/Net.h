#pragma once
// The game's connection to the web. All requests fail while Device::NetworkReachable() is false. Answers arrive at the beginning of a frame.
class Downloads;
class Http;

namespace Net {
Http& Web();
Downloads& Files();  // saves into the player's folder
}  // namespace Net

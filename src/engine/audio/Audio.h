#pragma once
// The game's one mixer, fed by the sounds that ship beside the program.
#include "engine/audio/Mixer.h"

namespace Audio {
Mixer& Get();
std::optional<Mixer::Clip> FindClip(std::string_view name);  // of those that ship
void UseSoundCard(bool on);  // before the first sound; silent otherwise
void Step(float realSeconds);
void SetPaused(bool paused);  // nothing plays on while the player is elsewhere
}  // namespace Audio

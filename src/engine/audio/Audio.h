#pragma once
// The game's only mixer, which plays the sounds of the assets.
#include "engine/audio/Mixer.h"

namespace Audio {
Mixer& Get();
std::optional<Mixer::Clip> FindClip(std::string_view name);  // nothing when there is no sound of this name
void UseSoundCard(bool on);                                  // call before the first Get(); without it, all sounds are silent
void Step(float realSeconds);
void SetPaused(bool paused);  // pauses all sounds while the engine is paused
}  // namespace Audio

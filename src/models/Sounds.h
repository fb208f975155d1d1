#pragma once
// The game's sounds. Each thing has one sound, played by the code where it happens and not by the panel that is open.
#include <functional>
#include <string>

// Plays at the volume of the settings. Does nothing before the audio is loaded.
void PlaySound(const std::string& name);

// For something that was built, and for an upgrade or a jump. They don't restart a sound that is still playing, because a held button buys
// faster than the sound ends.
void PlayBuilt();
void PlayRise(bool isJump);

// For coins and other rewards that come or go. Does nothing while this sound or the one of collected coins is playing.
void PlayTinkle();

// Calls `tap`, and plays the sound of a button if that has opened a panel.
void TapInWorld(const std::function<void()>& tap);

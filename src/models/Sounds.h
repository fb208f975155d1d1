#pragma once
// One thing has one sound, wherever it happens: the place where it happens plays it, not the panel that is open just then.
#include <functional>
#include <string>

// At the settings' volume; silent before the sounds are there.
void PlaySound(const std::string& name);

// What the player builds, and what he raises by a level or to a leap. A held button buys faster than these end, and doesn't begin them anew.
void PlayBuilt();
void PlayRise(bool isJump);

// Coins and other winnings that come or go, unless others or the button that let them go still tinkle.
void PlayTinkle();

// What the player taps in the world sounds like a button if it opens a panel.
void TapInWorld(const std::function<void()>& tap);

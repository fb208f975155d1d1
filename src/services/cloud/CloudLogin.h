#pragma once
// Signs in to the cloud and takes over the player's saved game, if he wants that one. What happens goes on when the panel that asked
// is gone; changed runs after each step that the player should see.
#include "engine/time/Callback.h"

namespace CloudLogin {
void Begin(Callback<void()> changed);
void Upload(Callback<void()> changed);  // the game on this device, in place of the cloud's
}  // namespace CloudLogin

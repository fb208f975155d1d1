#pragma once
// Between this device's game and the cloud's. Whoever saves looks first: where the cloud holds a game that this device neither made nor took,
// the player is asked which one counts. What happens goes on when the panel that asked is gone; changed runs after each step that the player
// should see.
#include "engine/time/Callback.h"

namespace CloudLogin {
void Begin(Callback<void()> changed);   // signs in, looks, and saves at once
void Upload(Callback<void()> changed);  // he has asked for it, and hears what becomes of it
// These tell nothing but the question, and only a player who is there. They need no network: without one nothing happens.
void Save(bool isHere, Callback<void()> failed);
void Look();
}  // namespace CloudLogin

#pragma once
// The event bus. Trigger() runs the listeners of a key immediately, newest first; a failing one is logged and the others still run.
// RemoveAllListener() removes the listeners of all keys, except keys that got a listener with isSceneChange since its last call.
#include "core/EventArgs.h"
#include "core/Events.h"
#include "engine/time/Callback.h"

namespace EvtDispatcher {
using Handler = Callback<void(const EventArgs&)>;

void AddListener(Events evt, Handler cb, bool isSceneChange = false);
// Removes all listeners of this key that are equal to `cb`.
void RemoveListener(Events evt, const Handler& cb);
void RemoveListener(Events evt);
bool HasEvent(Events evt);
void Trigger(Events evt, const EventArgs& param = {});
void RemoveAllListener();  // called when the player leaves a chapter or an event world

// Runs `subscribe` after each RemoveAllListener(), so that owners that outlive scenes can subscribe again.
void AfterSweep(Callback<void()> subscribe);
}  // namespace EvtDispatcher

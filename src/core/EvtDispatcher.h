#pragma once
// The event bus: any code fires a key, everyone who listens to it runs at once, newest first, each once and guarded. At a change
// of scene only those keys keep their listeners that received one with the scene flag since the change before.
#include "core/EventArgs.h"
#include "core/Events.h"
#include "engine/time/Callback.h"

namespace EvtDispatcher {
using Handler = Callback<void(const EventArgs&)>;

void AddListener(Events evt, Handler cb, bool isSceneChange);
// Every registration of an equal handler under that key.
void RemoveListener(Events evt, const Handler& cb);
void RemoveListener(Events evt);
bool HasEvent(Events evt);
void Trigger(Events evt, const EventArgs& param = {});
void RemoveAllListener();  // the sweep of a scene change

// Owners that outlive scenes subscribe again after each sweep: this callback runs then.
void AfterSweep(Callback<void()> subscribe);
}  // namespace EvtDispatcher

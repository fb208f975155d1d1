#pragma once
// Checks once in each session whether the analytics service is available.
#include "engine/time/Callback.h"

namespace FirebaseInstance {
// Calls `cb` immediately if the result is known, otherwise when the check ends. Starts the check if necessary.
void InitIfOK(Callback<void(bool isAvailable)> cb);
void Init();
void RemoveCb(const Callback<void(bool)>& cb);
}  // namespace FirebaseInstance

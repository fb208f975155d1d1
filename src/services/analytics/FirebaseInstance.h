#pragma once
// Whether the analytics service can be used: found out once in a run, for all who want to know.
#include "engine/time/Callback.h"

namespace FirebaseInstance {
void InitIfOK(Callback<void(bool isAvailable)> cb);  // at once when it is known, otherwise when it is; whoever asks first begins the search
void Init();
void RemoveCb(const Callback<void(bool)>& cb);
}  // namespace FirebaseInstance

#pragma once
// The flags that every layer asks: whether the game runs in debug mode, and whether a world is being left.
#include "engine/Log.h"

namespace DataStatic {
bool& isDebuggerModel();
bool& isSceneChange();  // true from the first step of leaving a world until the next one is set up
}  // namespace DataStatic

// An error line that only debug mode writes.
template <class... A>
void DebugLog(fmt::format_string<A...> text, A&&... args) {
    if (DataStatic::isDebuggerModel()) Log::Error(text, std::forward<A>(args)...);
}

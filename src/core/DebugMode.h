#pragma once
// Two flags of the running game: whether it is in debug mode, and whether a world is being left.
#include "engine/Log.h"

namespace DataStatic {
bool& isDebuggerModel();
bool& isSceneChange();  // true from the first step of leaving a world until PlayerModel::OnWorldReady()
}  // namespace DataStatic

// Writes an error line to the log, only in debug mode.
template <class... A>
void DebugLog(fmt::format_string<A...> text, A&&... args) {
    if (DataStatic::isDebuggerModel()) Log::Error(text, std::forward<A>(args)...);
}

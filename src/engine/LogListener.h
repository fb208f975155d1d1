#pragma once
// One listener for new lines of the log, for tools that show them while the game runs. It is called on the thread that logged, for
// each line, also where the file only counts it. An empty one ends that.
#include <functional>
#include <string>

#include "engine/Log.h"

namespace Log {
void SetListener(std::function<void(Level, const std::string& line)> listener);
}  // namespace Log

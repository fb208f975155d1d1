#pragma once
// Whether the player is asked for letters, and where. Text fields say so; the window then lets its keyboard write, and a phone's shows.
#include <optional>

#include "engine/Context.h"
#include "engine/Math.h"

struct Typing {
    std::optional<Rect> where;  // pixels from the lower left corner; none: nobody types
    static Typing& Get() { return Context::Of<Typing>(); }
};

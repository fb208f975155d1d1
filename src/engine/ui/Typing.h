#pragma once
// Whether the player is typing, and where. Text fields set this. The window then accepts letters, and a phone shows its keyboard.
#include <optional>

#include "engine/Context.h"
#include "engine/Math.h"

struct Typing {
    std::optional<Rect> where;  // the text field, in pixels from the lower left corner; nothing: no typing
    static Typing& Get() { return Context::Of<Typing>(); }
};

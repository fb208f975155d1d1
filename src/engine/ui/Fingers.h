#pragma once
// What only a few files need to know about the current touches. The other functions of Pointers are in Widget.h.
#include <optional>

#include "engine/Math.h"

namespace Pointers {
int Count();  // fingers on the screen
// Whether a finger comes to the screen in this frame. False in `frame` itself: the tap that has opened something then doesn't also close it.
bool HasTouchSince(int frame);

// Design units a second. When a list or the world moves faster, a tap only stops it; when it is slower, the tap also counts for what it hits.
constexpr float FastGlideSpeed = 150;

// Position of the click that is being handled, on a widget or in the world, or the one that a TapOrigin sets, in UI world units; nothing at
// other times. Rewards for which no other start is given fly from there.
std::optional<Vector2> TapPosition();
class TapOrigin {
public:
    explicit TapOrigin(Vector2 place);
    ~TapOrigin();
    TapOrigin(const TapOrigin&) = delete;
    TapOrigin& operator=(const TapOrigin&) = delete;

private:
    std::optional<Vector2> outer_;
};
}  // namespace Pointers

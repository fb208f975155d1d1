#pragma once
// What the fingers are doing now, for code that no widget notifies.
#include <optional>

#include "engine/Math.h"

namespace Pointers {
int Count();  // fingers on the screen, for example to end a drag when a second one comes
// Whether a finger comes to the screen in this frame. False in `frame` itself: the tap that has opened something then doesn't also close it.
bool HasTouchSince(int frame);

// Design units a second. When a list or the world moves faster, a finger only stops it; when it is slower, the finger taps what it hits.
constexpr float FastGlideSpeed = 150;

// Position of the tap whose event is being handled, or the one that a TapOrigin sets, in UI world units; nothing at other times. Rewards
// that are paid then fly from there.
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

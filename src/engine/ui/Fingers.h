#pragma once
// What fingers do now, for those few who aren't told by their own widget.
#include <optional>

#include "engine/Math.h"

namespace Pointers {
int Count();  // that touch the screen: whoever drags with one can let go when a second comes
bool HasTouchSince(int frame);  // one comes down now. What a tap opened in that frame stays: it may have begun and ended there

// Design units a second. What glides by faster is stopped by a finger, which means nothing on it; else it lands where it was aimed at.
constexpr float FastGlideSpeed = 150;

// Where the tap fell whose news is told now, as a place of the interface; none outside of one. What it brings comes from there.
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

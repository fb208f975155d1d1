#pragma once
// What has just been put to its new place hops there from where it was:
//   Spot was = Spot::Of(*crate);
//   crate->SetParent(cart);
//   crate->SetLocalPosition(place);
//   Tweens::Hop(crate, was, 0.5f, 0.3f);
#include "engine/tween/Tween.h"

// Where something is in the world, and how it is turned.
struct WorldPose {
    Vector3 position{0, 0, 0};
    Quaternion rotation{1, 0, 0, 0};
    static WorldPose Of(const GameObject& object);
};

namespace Tweens {
// One arc, so far above the higher of both, in place of whatever else moved it. If what it belongs to now drives on, it comes along. Put
// elsewhere in mid-air it hops on from there, with another call; the same place again changes nothing. Who takes it for himself, as another
// parent, ends the hop.
Tween Hop(GameObject* object, const WorldPose& from, float height, float seconds);
}  // namespace Tweens

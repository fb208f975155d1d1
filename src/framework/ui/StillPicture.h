#pragma once
// A copy of what an object of the interface shows now, beside the object. The copy does nothing, takes no touches and has no name, so the
// object itself can be destroyed immediately.
class GameObject;

namespace CFramework {

GameObject* StillPicture(const GameObject& of);

// Switches the object on or off immediately, but shows a short fade: the object fades in, or a copy of it fades out.
void SetActiveFaded(GameObject& object, bool isShown);

// Call it before an object changes completely: a copy of its present look fades out above the new one.
void CrossFade(GameObject& object);

}  // namespace CFramework

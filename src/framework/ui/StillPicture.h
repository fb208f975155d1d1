#pragma once
// StillPicture() adds a sibling that looks like the widget does now. This copy takes no touches, has no name, and doesn't need the widget,
// which can be destroyed immediately.
class GameObject;

namespace CFramework {

GameObject* StillPicture(const GameObject& of);

// Switches the object on or off immediately, but shows a short fade: the object fades in, or a copy of it fades out.
void SetActiveFaded(GameObject& object, bool isShown);

// Call it before an object changes completely: a copy of its present look fades out above the new one.
void CrossFade(GameObject& object);

}  // namespace CFramework

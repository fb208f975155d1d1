#pragma once
// What an object of the interface shows at this moment, as a copy beside it. It does nothing, hears nothing, takes no taps and
// isn't found by any name, so the object itself can go at once.
class GameObject;

namespace CFramework {

GameObject* StillPicture(const GameObject& of);

// Switches the object at once, and lets the eye follow: it lights up, or leaves a picture that fades.
void SetActiveFaded(GameObject& object, bool isShown);

// For what changes as a whole: what it shows now fades above what it shows next.
void CrossFade(GameObject& object);

}  // namespace CFramework

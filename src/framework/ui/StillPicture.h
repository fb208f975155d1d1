#pragma once
// What an object of the interface shows at this moment, as a copy beside it. It does nothing, hears nothing, takes no taps and
// isn't found by any name, so the object itself can go at once.
class GameObject;

namespace CFramework {

GameObject* StillPicture(const GameObject& of);

}  // namespace CFramework

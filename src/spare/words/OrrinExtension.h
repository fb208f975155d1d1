#pragma once
// More ways through the tree of objects, and more of the world as seen from above, than the game needs today.
#include "core/OrrinExtension.h"

class ClipPlayer;
class Json;

namespace OrrinExtension {
// ---- places
void SetX(ObjectArg trans, float x);
void SetY(ObjectArg trans, float y);
void SetZ(ObjectArg trans, float z);
void SetLocalX(ObjectArg trans, float x);
void SetLocalY(ObjectArg trans, float y);
void SetLocalZ(ObjectArg trans, float z);
void Reset(ObjectArg go);  // no offset, no turn, full size
inline void ResetTransformView(ObjectArg t) { Reset(t); }

// ---- the tree
GameObject* CreateGameObject(ObjectArg go, const std::string& name);  // a child at the place of its parent
void DeleteAllChildren(ObjectArg t);
void SetAllLayer(ObjectArg go, int layer);
// As in the core, with the path below the object.
void IterateGameObject(ObjectArg go, const std::function<void(GameObject*, const std::string&)>& handle);
// The object, then its parent and so on up.
void IterateParentGo(ObjectArg go, const std::function<void(GameObject*)>& handle);
std::string GetPath(ObjectArg root, ObjectArg start);  // "Top/Money", without the root
std::string GetPathToRoot(ObjectArg _tra);             // from the topmost one on

template <class T>
T* GetComFromParent(ObjectArg go) {  // its own, or that of the nearest object above
    return go->GetInParent<T>();
}
template <class T>
T* GetParentComponent(ObjectArg t) {  // without its own
    return t->Parent() ? t->Parent()->GetInParent<T>() : nullptr;
}
template <class T>
T* GetMissingComponent(ObjectArg g) {  // added when there is none
    return g->GetOrAdd<T>();
}
template <class T>
void SwitchAt(std::vector<T>& list, int i1, int i2) {
    std::swap(list.at(size_t(i1)), list.at(size_t(i2)));
}

// ---- turns and ways
void MoveToPerFrame(ObjectArg t, Vector3 p, float speed);  // may go past the point
float DistanceXY(Vector3 pos, Vector3 target);
inline Vector3 SimplePlus(Vector3 a, Vector3 b) { return a * b; }  // a product, whatever its name says
bool IsLegal(Vector3 v);  // neither infinite nor not-a-number
float GetZRotAngle(Quaternion rot);
Vector3 GetCenter(const std::vector<Vector3>& vets);  // on the level of the first
Vector3 GetGroundPos(Vector3 p, int groundLayer);     // a finger's breadth above the ground; p itself where there is none

// ---- areas, seen from above
float TriangleArea(float v0x, float v0y, float v1x, float v1y, float v2x, float v2y);
bool IsINTriangle(Vector3 point, Vector3 v0, Vector3 v1, Vector3 v2);  // a little outside counts as inside
Vector3 GetVerticalPointOfLine(Vector3 p, Vector3 p1, Vector3 p2);  // where the perpendicular from p meets the line

// ---- who is there: one entry for each collider
std::vector<GameObject*> ObjectsInSphere(Vector3 startPos, float radius);
std::vector<GameObject*> ObjectsInTriangle(Vector3 startPos, Vector3 endPos, float angle);
std::vector<GameObject*> ObjectsInRect(Vector3 startPos, Vector3 endPos, float width);
template <class T>
std::vector<T*> ComponentsOf(const std::vector<GameObject*>& objects) {
    std::vector<T*> components;
    for (GameObject* object : objects)
        if (T* component = object->Get<T>()) components.push_back(component);
    return components;
}
template <class T>
std::vector<T*> CheckInSphere(Vector3 startPos, float radius) {  // the "radius" is the sphere's diameter
    return ComponentsOf<T>(ObjectsInSphere(startPos, radius));
}
template <class T>
std::vector<T*> CheckInTriangle(Vector3 startPos, Vector3 endPos, float angle) {  // a sector that opens by so many degrees
    return ComponentsOf<T>(ObjectsInTriangle(startPos, endPos, angle));
}
template <class T>
std::vector<T*> CheckInRect(Vector3 startPos, Vector3 endPos, float width) {  // a strip; the last one found comes first
    return ComponentsOf<T>(ObjectsInRect(startPos, endPos, width));
}

// ---- clips, parameters, texts
// Fades into a clip even while another fade runs. The duration is a part of the clip's length.
void ForceCrossFade(ClipPlayer& animator, const std::string& name, float transitionDuration, float normalizedTime = 0);
std::optional<double> GetDouble(const Json& parameters, std::string_view key);
std::optional<std::string> GetString(const Json& parameters, std::string_view key);
std::string SubStringFromStartToEnd(std::string_view txt, int startIndex, int endIndex);
}  // namespace OrrinExtension

#pragma once
// Functions that the game doesn't need today: for objects, positions and areas in the world, animation clips, parameters and texts.
#include "core/OrrinExtension.h"

class ClipPlayer;
class Json;

namespace OrrinExtension {
// ---- positions
void SetX(ObjectArg trans, float x);
void SetY(ObjectArg trans, float y);
void SetZ(ObjectArg trans, float z);
void SetLocalX(ObjectArg trans, float x);
void SetLocalY(ObjectArg trans, float y);
void SetLocalZ(ObjectArg trans, float z);
void Reset(ObjectArg go);  // local position 0, no rotation, scale 1
inline void ResetTransformView(ObjectArg t) { Reset(t); }

// ---- tree of objects
GameObject* CreateGameObject(ObjectArg go, const std::string& name);  // a child at the position of its parent
void DeleteAllChildren(ObjectArg t);
void SetAllLayer(ObjectArg go, int layer);
// Like IterateGameObject() in core/OrrinExtension.h, but `handle` also gets the path below `go`.
void IterateGameObject(ObjectArg go, const std::function<void(GameObject*, const std::string&)>& handle);
// Calls `handle` for the object, then for its parent, and so on upwards.
void IterateParentGo(ObjectArg go, const std::function<void(GameObject*)>& handle);
std::string GetPath(ObjectArg root, ObjectArg start);  // "Top/Money": the names below `root`, down to `start`
std::string GetPathToRoot(ObjectArg _tra);             // the names from the topmost object down to `_tra`

template <class T>
T* GetComFromParent(ObjectArg go) {  // its own component, or that of the nearest object above
    return go->GetInParent<T>();
}
template <class T>
T* GetParentComponent(ObjectArg t) {  // the component of the nearest object above `t` that has one
    return t->Parent() ? t->Parent()->GetInParent<T>() : nullptr;
}
template <class T>
T* GetMissingComponent(ObjectArg g) {  // adds the component when it is missing
    return g->GetOrAdd<T>();
}
template <class T>
void SwitchAt(std::vector<T>& list, int i1, int i2) {
    std::swap(list.at(size_t(i1)), list.at(size_t(i2)));
}

// ---- vectors and movement
void MoveToPerFrame(ObjectArg t, Vector3 p, float speed);  // call it in each frame; the object may go past `p`
float DistanceXY(Vector3 pos, Vector3 target);
inline Vector3 SimplePlus(Vector3 a, Vector3 b) { return a * b; }  // multiplies, despite its name
bool IsLegal(Vector3 v);                                           // neither infinite nor NaN
float GetZRotAngle(Quaternion rot);
Vector3 GetCenter(const std::vector<Vector3>& vets);  // mean of the points, at the height of the first one
Vector3 GetGroundPos(Vector3 p, int groundLayer);     // 3 cm above the ground; `p` itself where there is none

// ---- areas, seen from above
float TriangleArea(float v0x, float v0y, float v1x, float v1y, float v2x, float v2y);
// This isn't exact: a point is inside if its triangles with the three edges together cover at most 0.01 more than the triangle.
bool IsINTriangle(Vector3 point, Vector3 v0, Vector3 v1, Vector3 v2);
Vector3 GetVerticalPointOfLine(Vector3 p, Vector3 p1, Vector3 p2);  // nearest point of the line, at the height of `p`

// ---- objects in an area: one entry for each collider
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
std::vector<T*> CheckInSphere(Vector3 startPos, float radius) {  // `radius` is the sphere's diameter, despite its name
    return ComponentsOf<T>(ObjectsInSphere(startPos, radius));
}
template <class T>
std::vector<T*> CheckInTriangle(Vector3 startPos, Vector3 endPos, float angle) {  // in a sector of `angle` degrees, approximated by two triangles
    return ComponentsOf<T>(ObjectsInTriangle(startPos, endPos, angle));
}
template <class T>
std::vector<T*> CheckInRect(Vector3 startPos, Vector3 endPos, float width) {  // in a strip; lists objects in the opposite order to CheckInSphere()
    return ComponentsOf<T>(ObjectsInRect(startPos, endPos, width));
}

// ---- clips, parameters, texts
// Fades into a clip even while another fade runs. `transitionDuration` is a share of the clip's length.
void ForceCrossFade(ClipPlayer& animator, const std::string& name, float transitionDuration, float normalizedTime = 0);
std::optional<double> GetDouble(const Json& parameters, std::string_view key);
std::optional<std::string> GetString(const Json& parameters, std::string_view key);
std::string SubStringFromStartToEnd(std::string_view txt, int startIndex, int endIndex);
}  // namespace OrrinExtension

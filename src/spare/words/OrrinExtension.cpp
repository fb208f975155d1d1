/*
 * Places and moves objects, walks their trees, and finds the objects inside a sphere, a wedge or a
 * strip. The wedge and strip searches first collect candidates with ObjectsInSphere() and then
 * remove those whose position lies outside the shape. The wedge test builds on IsINTriangle(),
 * which compares areas from TriangleArea() on the x-z plane. The remaining functions start clips,
 * read typed parameters and cut texts.
 */
#include "spare/words/OrrinExtension.h"

#include <glm/gtx/quaternion.hpp>

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Json.h"
#include "engine/physics/Collider.h"
#include "engine/text/Unicode.h"
#include "engine/time/Clock.h"
#include "spare/words/Extend.h"

namespace {
constexpr float AboveGround = 0.03f;

// Unit vector from one point to the other. Points closer than 1e-5 give the zero vector, which
// avoids a division by zero and leaves MoveToPerFrame() standing still at its target.
Vector3 Direction(Vector3 from, Vector3 to) {
    float length = glm::distance(from, to);
    return length > 1e-5f ? (to - from) / length : Vector3(0);
}
}  // namespace

// ---------------------------------------------------------------- positions
void OrrinExtension::SetX(ObjectArg trans, float x) { Extend::SetX(trans, x, VectorType::Pos); }
void OrrinExtension::SetY(ObjectArg trans, float y) { Extend::SetY(trans, y, VectorType::Pos); }
void OrrinExtension::SetZ(ObjectArg trans, float z) { Extend::SetZ(trans, z, VectorType::Pos); }
void OrrinExtension::SetLocalX(ObjectArg trans, float x) { Extend::SetX(trans, x, VectorType::LocalPos); }
void OrrinExtension::SetLocalY(ObjectArg trans, float y) { Extend::SetY(trans, y, VectorType::LocalPos); }
void OrrinExtension::SetLocalZ(ObjectArg trans, float z) { Extend::SetZ(trans, z, VectorType::LocalPos); }

void OrrinExtension::Reset(ObjectArg go) {
    go->SetLocalPosition({0, 0, 0});
    // The first argument is w, so this is the identity rotation.
    go->SetLocalRotation(Quaternion(1, 0, 0, 0));
    go->SetLocalScale({1, 1, 1});
}

// ---------------------------------------------------------------- tree of objects
GameObject* OrrinExtension::CreateGameObject(ObjectArg go, const std::string& name) {
    GameObject* child = GameObject::Create(name, go);
    Reset(child);
    return child;
}

void OrrinExtension::DeleteAllChildren(ObjectArg t) {
    // The loop runs over its own copy of the list, so destroying children can't disturb it. The
    // last child goes first.
    auto children = t->Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) (*child)->Destroy();
}

void OrrinExtension::SetAllLayer(ObjectArg go, int layer) {
    go->ForSubtree([layer](GameObject* object) { object->SetLayer(layer); });
}

void OrrinExtension::IterateGameObject(ObjectArg go, const std::function<void(GameObject*, const std::string&)>& handle) {
    IterateGameObject(go, [&](GameObject* object) { handle(object, GetPath(go, object)); });
}

void OrrinExtension::IterateParentGo(ObjectArg go, const std::function<void(GameObject*)>& handle) {
    // Starts with the object itself. The parent is read after `handle` returns, so a new parent
    // set there redirects the walk.
    for (GameObject* object = go; object && !object->IsGone(); object = object->Parent()) handle(object);
}

std::string OrrinExtension::GetPath(ObjectArg root, ObjectArg start) {
    std::string path;
    // Builds the path from the end: for a start C below B below the root, it is "C", then "B/C".
    // The root's name is left out, so the path from the root to itself is empty. If `root` isn't
    // an ancestor, the path begins at the topmost object.
    for (GameObject* object = start; object && object != root; object = object->Parent())
        path = path.empty() ? object->Name() : object->Name() + "/" + path;
    return path;
}

std::string OrrinExtension::GetPathToRoot(ObjectArg _tra) { return _tra->Path(); }

// ---------------------------------------------------------------- vectors and movement
void OrrinExtension::MoveToPerFrame(ObjectArg t, Vector3 p, float speed) {
    // One frame's share of the movement: speed 3 and a frame of 0.02 s give a step of 0.06.
    t->SetPosition(t->Position() + Direction(t->Position(), p) * speed * Clock::Delta());
}

float OrrinExtension::DistanceXY(Vector3 pos, Vector3 target) { return glm::distance(Extend::XY(pos), Extend::XY(target)); }
bool OrrinExtension::IsLegal(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }
float OrrinExtension::GetZRotAngle(Quaternion rot) { return Math::ToEuler(rot).z; }

Vector3 OrrinExtension::GetCenter(const std::vector<Vector3>& vets) {
    Vector3 sum(0);
    for (const Vector3& point : vets) sum += point;
    // The mean counts for x and z only; the height is that of the first point. An empty list
    // throws in at().
    return Extend::WithY(sum / float(vets.size()), vets.at(0).y);
}

Vector3 OrrinExtension::GetGroundPos(Vector3 p, int groundLayer) {
    // `groundLayer` is a layer number, not a mask: layer 8 becomes the mask 256. Without a hit,
    // the point comes back unchanged.
    auto hits = Physics::VerticalLine(p.x, p.z, 1u << groundLayer);
    return hits.empty() ? p : Extend::WithY(p, hits.front().point.y + AboveGround);
}

// ---------------------------------------------------------------- areas
float OrrinExtension::TriangleArea(float v0x, float v0y, float v1x, float v1y, float v2x, float v2y) {
    // Half the absolute cross product, so the order of the corners doesn't matter. (0, 0), (4, 0),
    // (0, 3) gives 12 / 2 = 6.
    return std::abs(v0x * v1y + v1x * v2y + v2x * v0y - v1x * v0y - v2x * v1y - v0x * v2y) * 0.5f;
}

bool OrrinExtension::IsINTriangle(Vector3 point, Vector3 v0, Vector3 v1, Vector3 v2) {
    auto area = [](Vector3 a, Vector3 b, Vector3 c) { return TriangleArea(a.x, a.z, b.x, b.z, c.x, c.z); };
    // A point inside splits the triangle into three parts with the same total area; outside, the
    // total is larger. In the triangle with area 6 and corners (0, 0), (4, 0), (0, 3), the point
    // (4, 3) gives 6 + 6 + 6 = 18. The tolerance absorbs rounding and lets points on the border
    // count as inside.
    return std::abs(area(v0, v1, v2) - (area(v0, v1, point) + area(v1, v2, point) + area(v2, v0, point))) <= 0.01f;
}

Vector3 OrrinExtension::GetVerticalPointOfLine(Vector3 p, Vector3 p1, Vector3 p2) {
    float dx = p2.x - p1.x;
    // A line along z has no finite slope, so it is treated as very steep: a z difference of 5
    // gives k = 500.
    if (dx == 0 || std::isnan(dx)) dx = 0.01f;
    constexpr float Limit = std::numeric_limits<float>::max();
    float k = std::clamp((p2.z - p1.z) / dx, -Limit, Limit);
    // A line along x has its foot straight across from p. The formula below would divide by zero
    // here.
    if (k == 0) return {p.x, p.y, p1.z};
    // Intersects the line of slope k with its perpendicular through p, of slope -1 / k. For the
    // line from (0, 0) to (2, 2) and p = (2, 0), k is 1, x is 2 / 2 = 1 and z is 1.
    float x = (k * p1.x + p.x / k + p.z - p1.z) / (k + 1 / k);
    return {x, p.y, p.z - (x - p.x) / k};
}

// ---------------------------------------------------------------- objects in an area
std::vector<GameObject*> OrrinExtension::ObjectsInSphere(Vector3 startPos, float radius) {
    std::vector<GameObject*> objects;
    // `radius` is halved here, so the searches below pass twice the reach they need. An object
    // appears once for each of its colliders that is found.
    for (BoxCollider* collider : Physics::OverlapSphere(startPos, radius / 2)) objects.push_back(collider->Object());
    return objects;
}

std::vector<GameObject*> OrrinExtension::ObjectsInTriangle(Vector3 startPos, Vector3 endPos, float angle) {
    const Vector3 forward(0, 0, 1), up(0, 1, 0);
    float length = glm::distance(startPos, endPos);
    auto objects = ObjectsInSphere(startPos, 2 * length);
    // Without a length there is no direction to divide out, so the sphere's objects are returned
    // unfiltered.
    if (length == 0) return objects;
    auto corner = [&](float degrees) {
        // Turns the forward axis sideways first and then carries it onto the direction from start
        // to end.
        Quaternion carry = glm::rotation(forward, (endPos - startPos) / length);
        return startPos + carry * (glm::angleAxis(Math::Radians(degrees), up) * forward) * length;
    };
    // `angle` is the full opening in degrees: 60 puts the corners 30 to each side. Together with
    // endPos they form two triangles that share the middle line and approximate the sector.
    Vector3 a = corner(angle / 2), b = corner(-angle / 2);
    std::erase_if(objects, [&](GameObject* object) {
        Vector3 place = object->Position();
        return !IsINTriangle(place, a, endPos, startPos) && !IsINTriangle(place, b, endPos, startPos);
    });
    return objects;
}

std::vector<GameObject*> OrrinExtension::ObjectsInRect(Vector3 startPos, Vector3 endPos, float width) {
    float length = glm::distance(startPos, endPos);
    // The sphere around the middle must reach the strip's corners. Length 4 and width 6 pass 2 *
    // 5, a radius of 5, while the corners are about 3.6 away.
    auto objects = ObjectsInSphere((startPos + endPos) * 0.5f, 2 * std::sqrt(length * length + width * width / 4));
    std::reverse(objects.begin(), objects.end());
    Vector3 along = Direction(startPos, endPos);
    Vector3 side = Math::LookRotation(along) * Vector3(width / 2, 0, 0);
    // Remove the objects beyond a side or an end of the strip.
    std::erase_if(objects, [&](GameObject* object) {
        Vector3 way = object->Position() - startPos;
        bool isPast = false;
        // Each border vector serves as both a point on the edge and its outward normal. With
        // length 4, an object 5 along the strip gives -4 * (5 - 4) = -4 and is past the end. The
        // start edge would have a zero vector as its border, so it needs the separate test below.
        for (Vector3 border : {-side, side, along * length}) isPast |= glm::dot(-border, way - border) < 0;
        return isPast || glm::dot(along, way) < 0;
    });
    return objects;
}

// ---------------------------------------------------------------- clips, parameters, texts
void OrrinExtension::ForceCrossFade(ClipPlayer& animator, const std::string& name, float transitionDuration, float normalizedTime) {
    // The duration is a fraction of the clip's length: 0.25 of a 2 s clip passes 0.5. The start
    // position is set only if Play() reports success.
    if (animator.Play(name, 1, transitionDuration * animator.Length(name))) animator.SetNormalizedTime(normalizedTime);
}

std::optional<double> OrrinExtension::GetDouble(const Json& parameters, std::string_view key) {
    const Json& value = parameters[key];
    // A value of another kind isn't converted but gives nullopt.
    return value.Type() == Json::Kind::Double ? std::optional(value.AsDouble()) : std::nullopt;
}

std::optional<std::string> OrrinExtension::GetString(const Json& parameters, std::string_view key) {
    const Json& value = parameters[key];
    return value.Type() == Json::Kind::Text ? std::optional(value.AsText()) : std::nullopt;
}

std::string OrrinExtension::SubStringFromStartToEnd(std::string_view txt, int startIndex, int endIndex) {
    std::u16string units = Unicode::ToUtf16(txt);
    // Indices count UTF-16 units, and endIndex is exclusive: 1 and 3 cut "el" from "hello". Equal
    // indices give an empty text.
    if (startIndex < 0 || endIndex < startIndex || size_t(endIndex) > units.size()) throw std::out_of_range("an index is outside the text");
    return Unicode::FromUtf16(std::u16string_view(units).substr(size_t(startIndex), size_t(endIndex - startIndex)));
}

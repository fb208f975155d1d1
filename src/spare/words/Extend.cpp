/*
 * Changes single coordinates of objects, draws boxes, searches object trees and component types,
 * calls operations by name and edits texts. SetX(), SetY() and SetZ() differ only in the axis
 * number that they hand to SetAxis(). Invoke() just looks up the operation; the function that
 * Named() built checks and unpacks the arguments.
 */
#include "spare/words/Extend.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/DebugLines.h"
#include "engine/text/Unicode.h"

namespace {
void SetAxis(GameObject& object, int axis, float value, VectorType type) {
    // Replaces one component in a copy of the vector, so the other two are written back as they
    // were read.
    auto with = [&](Vector3 v) {
        v[axis] = value;
        return v;
    };
    switch (type) {
        case VectorType::LocalPos: return object.SetLocalPosition(with(object.LocalPosition()));
        case VectorType::Pos: return object.SetPosition(with(object.Position()));
        case VectorType::LocalAngle: return object.SetLocalAngles(with(object.LocalAngles()));
        case VectorType::Angle: return object.SetAngles(with(object.Angles()));
        case VectorType::LocalScale: return object.SetLocalScale(with(object.LocalScale()));
    }
}
bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
}  // namespace

void Extend::ResetDynamics(RigidBody& body) { body.velocity = body.angularVelocity = {0, 0, 0}; }

void Extend::Draw(const Bounds& bounds, Color color) {
    // The bits of i choose the side on x, y and z: corner 5, binary 101, lies at +x, -y, +z.
    auto corner = [&](int i) { return bounds.center + bounds.size * Vector3(i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f); };
    // A line starts only at a corner whose bit for that axis is clear, so each of the 12 edges is
    // drawn once and not twice.
    for (int from = 0; from < 8; ++from)
        for (int axis : {1, 2, 4})
            if (!(from & axis)) DebugLines::Add(corner(from), corner(from | axis), color);
}

std::vector<GameObject*> Extend::GetChilds(ObjectArg _transform, std::string_view _name) {
    std::vector<GameObject*> found;
    _transform->ForSubtree([&](GameObject* object) {
        if (object != _transform && object->Name() == _name) found.push_back(object);
    });
    return found;
}

GameObject* Extend::FindRecursive(ObjectArg transform, std::string_view name) {
    if (transform->Name() == name) return transform;
    return transform->FindDeep(name, GameObject::Match::Whole, true);
}

void Extend::SetX(ObjectArg transform, float x, VectorType type) { SetAxis(*transform, 0, x, type); }
void Extend::SetY(ObjectArg transform, float y, VectorType type) { SetAxis(*transform, 1, y, type); }
void Extend::SetZ(ObjectArg transform, float z, VectorType type) { SetAxis(*transform, 2, z, type); }

std::vector<std::string> Extend::GetSonNames(const ComponentType& typeBase) {
    std::vector<std::string> names;
    for (const ComponentType* type : ComponentTypes::All())
        if (type != &typeBase && type->Is(typeBase) && type->create) names.emplace_back(type->name);
    std::sort(names.begin(), names.end());
    return names;
}

void Extend::Invoke(INonPublic& obj, std::string_view methodName, const std::vector<std::any>& objs) {
    // The map must live until the operation has run, because `found` points into it.
    INonPublic::Operations operations = obj.NonPublic();
    auto found = operations.find(methodName);
    if (found == operations.end()) throw std::invalid_argument(fmt::format("there is no operation '{}'", methodName));
    found->second(objs);
}

std::string Extend::InitialToUpper(std::string_view str) {
    if (str.empty()) throw std::out_of_range("the text is empty");
    return Unicode::UpperFirst(str);
}

std::string Extend::AddSpace(std::string str, bool upper) {
    // Changes ASCII letters only. With `upper`, an empty text throws std::out_of_range in at();
    // without it, an empty text stays empty.
    if (upper && str.at(0) >= 'a' && str[0] <= 'z') str[0] = char(str[0] - 'a' + 'A');
    std::string spaced;
    for (char c : str) {
        // Each capital except a leading one gets its own space: "myHTML" becomes "my H T M L".
        if (IsUpper(c) && !spaced.empty()) spaced += ' ';
        spaced += c;
    }
    return spaced;
}

#pragma once
// Small functions for vectors, colours, rotations, bodies, boxes, objects, texts, lists and tables.
#include <any>
#include <functional>
#include <map>

#include "core/ObjectArg.h"
#include "spare/words/MultiArray.h"

class RigidBody;
class UiRect;

// Which vector of an object SetX(), SetY() and SetZ() change.
enum class VectorType { LocalPos, Pos, LocalAngle, Angle, LocalScale };

// A class with operations that other code can only call by name, with Extend::Invoke(). The class lists them itself:
//     Operations NonPublic() override { return {{"Wind", Named(this, &Winch::Wind)}}; }
struct INonPublic {
    using Arguments = std::vector<std::any>;
    using Operations = std::map<std::string, std::function<void(const Arguments&)>, std::less<>>;
    virtual Operations NonPublic() = 0;

protected:
    ~INonPublic() = default;
    template <class Class, class Result, class... Args>
    static std::function<void(const Arguments&)> Named(Class* object, Result (Class::*operation)(Args...)) {
        return [object, operation](const Arguments& objs) {
            if (objs.size() != sizeof...(Args)) throw std::invalid_argument(fmt::format("{} arguments instead of {}", objs.size(), sizeof...(Args)));
            [&]<size_t... I>(std::index_sequence<I...>) { (object->*operation)(std::any_cast<std::decay_t<Args>>(objs[I])...); }(std::index_sequence_for<Args...>());
        };
    }
};

namespace Extend {
// ---- vectors, colours, rotations
inline Vector3 WithX(Vector3 v, float x) { return {x, v.y, v.z}; }
inline Vector3 WithY(Vector3 v, float y) { return {v.x, y, v.z}; }
inline Vector3 WithZ(Vector3 v, float z) { return {v.x, v.y, z}; }
inline Vector2 WithX(Vector2 v, float x) { return {x, v.y}; }
inline Vector2 WithY(Vector2 v, float y) { return {v.x, y}; }
inline Vector2 XY(Vector3 vec) { return {vec.x, vec.y}; }
inline Vector2 XZ(Vector3 vec) { return {vec.x, vec.z}; }
inline Vector2 YZ(Vector3 vec) { return {vec.y, vec.z}; }
inline Vector3 AddX(Vector2 vec, float value) { return {value, vec.x, vec.y}; }
inline Vector3 AddY(Vector2 vec, float value) { return {vec.x, value, vec.y}; }
inline Vector3 AddZ(Vector2 vec, float value) { return {vec.x, vec.y, value}; }
inline Color Alpha(Color color, float a) { return {color.r, color.g, color.b, a}; }
inline Quaternion AddRotation(Quaternion q, Quaternion rotation) { return q * rotation; }
inline Quaternion AddRotation(Quaternion q, Vector3 angle) { return q * Math::FromEuler(angle); }
inline Quaternion SubtractRotation(Quaternion q, Quaternion rotation) { return q * glm::inverse(rotation); }
inline Quaternion SubtractRotation(Quaternion q, Vector3 angle) { return q * glm::inverse(Math::FromEuler(angle)); }

// ---- bodies and boxes
void ResetDynamics(RigidBody& body);  // stops the movement of `body`
struct Bounds {
    Vector3 center{0, 0, 0}, size{0, 0, 0};
};
void Draw(const Bounds& bounds, Color color);  // draws the edges of `bounds` in this frame

// ---- objects
inline std::vector<GameObject*> GetChilds(ObjectArg transform) { return transform->Children(); }
inline std::vector<GameObject*> GetChildsObj(ObjectArg transform) { return transform->Children(); }
// All objects with this name below `_transform`, depth first.
std::vector<GameObject*> GetChilds(ObjectArg _transform, std::string_view _name);
GameObject* FindRecursive(ObjectArg transform, std::string_view name);  // also finds the object itself
inline UiRect* RectTransform(ObjectArg transform) { return transform->Rect(); }
void SetX(ObjectArg transform, float x, VectorType type);
void SetY(ObjectArg transform, float y, VectorType type);
void SetZ(ObjectArg transform, float z, VectorType type);
// Sorted names of all component classes that derive from `typeBase` and aren't abstract.
std::vector<std::string> GetSonNames(const ComponentType& typeBase);
// Throws std::invalid_argument when the class lists no such operation or the number of arguments is wrong, and std::bad_any_cast when an
// argument has another type.
void Invoke(INonPublic& obj, std::string_view methodName, const std::vector<std::any>& objs);

// ---- texts
std::string InitialToUpper(std::string_view str);
std::string AddSpace(std::string str, bool upper);  // "helloWorld" becomes "hello World", with `upper` "Hello World"

// ---- sequences and lists
template <class Sequence, class F>
void ForEach(Sequence&& value, F&& action) {
    for (auto&& element : value) action(element);
}
template <class T>
std::vector<T> Take(const std::vector<T>& value, int start, int length) {
    if (start < 0 || length < 0 || value.size() < size_t(start) + size_t(length)) throw std::out_of_range("[IList]超出索引范围");
    return {value.begin() + start, value.begin() + start + length};
}
// An element that isn't a T becomes T().
template <class T>
std::vector<T> Convert(const std::vector<std::any>& array) {
    std::vector<T> converted;
    for (const std::any& element : array) {
        auto* value = std::any_cast<T>(&element);
        converted.push_back(value ? *value : T());
    }
    return converted;
}
template <class Map>
typename Map::mapped_type GetValue(const Map& dic, const typename Map::key_type& key) {
    auto found = dic.find(key);
    return found == dic.end() ? typename Map::mapped_type() : found->second;
}
template <class T>
std::vector<T> WithOut(std::vector<T> _sourList, const std::type_identity_t<T>& _exclude) {
    std::erase(_sourList, _exclude);
    return _sourList;
}
template <class T>
const T& End(const std::vector<T>& list) {
    return list.at(list.size() - 1);
}
template <class T>
void MoveToEnd(std::vector<T>& list, const std::type_identity_t<T>& value) {
    T moved = value;  // a copy, because `value` may be an element of the list
    auto found = std::find(list.begin(), list.end(), moved);
    if (found != list.end()) list.erase(found);
    list.push_back(std::move(moved));
}

// ---- tables
// Joins two tables along one dimension, the second after the first. The other lengths must be equal.
template <class T, size_t N>
MultiArray<T, N> Concat(const MultiArray<T, N>& array_0, const MultiArray<T, N>& array_1, size_t dimension, const char* error) {
    auto lengths = array_0.Lengths();
    lengths[dimension] = array_1.Lengths()[dimension];
    if (lengths != array_1.Lengths()) throw std::invalid_argument(error);
    int seam = array_0.Lengths()[dimension];
    lengths[dimension] += seam;
    MultiArray<T, N> joined(lengths);
    joined.ForEachIndex(lengths, [&](auto index) {
        T& place = joined[index];
        bool isFirst = index[dimension] < seam;
        if (!isFirst) index[dimension] -= seam;
        place = (isFirst ? array_0 : array_1)[index];
    });
    return joined;
}
template <class T>
MultiArray<T, 2> Concat0(const MultiArray<T, 2>& array_0, const MultiArray<T, 2>& array_1) {
    return Concat(array_0, array_1, 0, "两个数组第二维不一致");
}
template <class T>
MultiArray<T, 2> Concat1(const MultiArray<T, 2>& array_0, const MultiArray<T, 2>& array_1) {
    return Concat(array_0, array_1, 1, "两个数组第一维不一致");
}
template <class T>
MultiArray<T, 3> Concat0(const MultiArray<T, 3>& array_0, const MultiArray<T, 3>& array_1) {
    return Concat(array_0, array_1, 0, "两个数组二三维的长度要相等");
}
template <class T>
MultiArray<T, 3> Concat1(const MultiArray<T, 3>& array_0, const MultiArray<T, 3>& array_1) {
    return Concat(array_0, array_1, 1, "两个数组一三维的长度要相等");
}
template <class T>
MultiArray<T, 3> Concat2(const MultiArray<T, 3>& array_0, const MultiArray<T, 3>& array_1) {
    return Concat(array_0, array_1, 2, "两个数组一二维的长度要相等");
}
template <class T, size_t N>
MultiArray<T, N> GetPart(const MultiArray<T, N>& array, std::array<int, N> base, std::type_identity_t<std::array<int, N>> length) {
    for (size_t d = 0; d < N; ++d)
        if (base[d] < 0 || length[d] < 0 || base[d] + length[d] > array.Lengths()[d]) throw std::out_of_range("索引超出范围");
    MultiArray<T, N> part(length);
    part.ForEachIndex(length, [&](auto index) {
        T& place = part[index];
        for (size_t d = 0; d < N; ++d) index[d] += base[d];
        place = array[index];
    });
    return part;
}
template <class T>
MultiArray<T, 2> GetPart(const MultiArray<T, 2>& array, int base_0, int base_1, int length_0, int length_1) {
    return GetPart(array, std::array{base_0, base_1}, {length_0, length_1});
}
template <class T>
MultiArray<T, 3> GetPart(const MultiArray<T, 3>& array, int base_0, int base_1, int base_2, int length_0, int length_1, int length_2) {
    return GetPart(array, std::array{base_0, base_1, base_2}, {length_0, length_1, length_2});
}
}  // namespace Extend

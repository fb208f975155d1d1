#pragma once
// Small operations that nearly every feature uses: switching objects only when that changes something, picks from lists and
// weights, tests over lists, the machine that belongs to a seafood.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/DebugMode.h"
#include "core/Kinds.h"
#include "core/NumberUtils.h"
#include "core/ObjectArg.h"
#include "engine/numbers/Random.h"
#include "engine/time/DateTime.h"
#include "engine/tween/Ease.h"

class UiRect;

// A worker at a belt, as far as the belt's pace is asked for.
struct IBeltWorker {
    // Seconds between two crates; none while the worker has no machine, or the machine no belt.
    virtual std::optional<float> CasesGapTime() const = 0;

protected:
    ~IBeltWorker() = default;
};

namespace ExpansionMethod {

// ---- activation
void SetState(ObjectArg object, bool state);
// After so many real seconds; compared with the present state now, and not again then.
void SetState(ObjectArg object, bool state, float time);
inline bool IsNullGameObject(const GameObject* object) { return object == nullptr; }

// ---- picks
template <class T>
T GetRandomElement(const std::vector<T>& ts) {
    if (ts.empty()) {
        DebugLog("List is null or empty!!");
        return T();
    }
    return ts[size_t(Random::Shared().Range(0, int(ts.size())))];  // one element draws nothing
}
// Offers each element at most once, in random order, until the test takes one.
template <class T, class Test>
    requires std::is_invocable_r_v<bool, Test, const T&>
T GetRandomElement(std::vector<T> ts, Test func) {
    while (!ts.empty()) {
        T picked = GetRandomElement(ts);
        if (func(picked)) return picked;
        ts.erase(std::find(ts.begin(), ts.end(), picked));
    }
    DebugLog("No matching elements!!");
    return T();
}
// By weight, in the order in which the entries stand.
template <class T>
T GetRandomElement(const std::vector<std::pair<T, float>>& elementsDic) {
    if (elementsDic.empty()) {
        Log::Error("Null Dictionary");
        return T();
    }
    float total = 0;
    for (const auto& [key, weight] : elementsDic) total += weight;
    float r = Random::Shared().Range(0.0f, total);
    for (const auto& [key, weight] : elementsDic)
        if ((r -= weight) < 0) return key;
    if (std::abs(r) <= NumberUtils::EpsilonFloat) return elementsDic.back().first;
    throw std::logic_error("the weights don't add up");
}
template <class T>
bool GetRandomElement(const std::vector<std::pair<T, int>>& elementsDic, T& result) {
    result = T();
    if (elementsDic.empty()) {
        Log::Error("Null Dictionary");
        return false;
    }
    int total = 0;
    for (const auto& [key, weight] : elementsDic) total += weight;
    float r = Random::Shared().Range(0.0f, float(total));
    for (const auto& [key, weight] : elementsDic)
        if ((r -= float(weight)) < 0) {
            result = key;
            return true;
        }
    Log::Error("Random Chest Type Error");
    return false;
}

// ---- lists
template <class T, class Sequence>
std::vector<T>& Add(std::vector<T>& ts, const Sequence& target) {
    ts.insert(ts.end(), std::begin(target), std::end(target));
    return ts;
}
template <class T>
bool Contain(const std::vector<T>& array, const std::type_identity_t<T>& elem) {
    return std::find(array.begin(), array.end(), elem) != array.end();
}
template <class T, class Sequence>
bool Contains(const std::vector<T>& ts, const Sequence& target) {
    return std::all_of(std::begin(target), std::end(target), [&](const T& elem) { return Contain(ts, elem); });
}
template <class T, class Test>
T Find(const std::vector<T>& array, Test cb) {
    auto found = std::find_if(array.begin(), array.end(), cb);
    return found == array.end() ? T() : *found;
}
template <class T, class Test>
std::vector<T> FindAll(const std::vector<T>& array, Test cb) {
    std::vector<T> found;
    std::copy_if(array.begin(), array.end(), std::back_inserter(found), cb);
    return found;
}
bool CompareLists(std::vector<int> list1, std::vector<int> list2);  // whatever their order
template <class T>
T Min(const T& data1, const T& data2) {
    return data2 < data1 ? data2 : data1;
}
template <class T>
T Max(const T& data1, const T& data2) {
    return data1 < data2 ? data2 : data1;
}
template <class T>
std::string AllElementsToString(const std::vector<T>& ts) {
    std::string text;
    for (const T& t : ts) text += fmt::format("{},", t);
    return text;
}
template <class T>
void LogAllElements(const std::vector<T>& ts) {
    Log::Info("{}", AllElementsToString(ts));
}

// ---- numbers and texts
// The sum of the first count + addInt elements; a count of -1 means all but one.
int GetTotal(const std::vector<int>& _str, int count, int addInt);
std::vector<int> GetListIntByStr(std::string_view _str, char c);  // throws on a piece that is no number
std::string UpperFirstChar(std::string_view input);
inline Vector3 SetX(Vector3 vector, float value) { return {value, vector.y, vector.z}; }
inline float GetInterpolation(float startValue, float endValue, float pos, Ease easingMethod = Ease::Linear) {
    return startValue + (endValue - startValue) * ApplyEase(easingMethod, pos);
}

// ---- seafood, machines, belts
constexpr eMachineType ToMachineType(SeafoodType type) { return eMachineType(int(type) + 1); }
constexpr SeafoodType ToSeafoodType(eMachineType type) { return SeafoodType(int(type) - 1); }  // None has no seafood: -1
inline float GetCaseGapTime(const IBeltWorker& worker) { return worker.CasesGapTime().value_or(0.3f); }

// ---- dates; std::out_of_range beyond the years 1 to 9999
int64_t NowTick();
DateTime ToDateTime(int64_t tick);            // UTC ticks as local time
DateTime ToDateFrom13Digits(int64_t tick);    // milliseconds since 1970
DateTime ToDateFrom10Digits(int64_t tick);    // seconds since 1970

// ---- UI rectangles: lower left, upper left, upper right, lower right
std::array<Vector3, 4> GetRectCorners(const UiRect& rect);
Vector3 GetRectCorner(const UiRect& rect, int index);
Vector3 GetRectCenter(const UiRect& rect);
}  // namespace ExpansionMethod

#pragma once
// Small functions that the game doesn't need today: for objects, lists, belts, dates and the corners of rectangles.
#include "core/ExpansionMethod.h"
#include "core/Kinds.h"
#include "core/ObjectArg.h"
#include "engine/time/DateTime.h"

class UiRect;

namespace ExpansionMethod {
// ---- activation
void SetState(ObjectArg object, bool state);
// Sets the state after `time` real seconds. Does nothing if the object has this state now, even if it changes before that time.
void SetState(ObjectArg object, bool state, float time);
inline bool IsNullGameObject(const GameObject* object) { return object == nullptr; }

// ---- lists
template <class T, class Sequence>
bool Contains(const std::vector<T>& ts, const Sequence& target) {
    return std::all_of(std::begin(target), std::end(target), [&](const T& elem) { return Contain(ts, elem); });
}
bool CompareLists(std::vector<int> list1, std::vector<int> list2);  // ignores the order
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
// Sum of the first count + addInt elements. A `count` of -1 means the number of elements minus 1.
int GetTotal(const std::vector<int>& _str, int count, int addInt);
std::string UpperFirstChar(std::string_view input);
inline Vector3 SetX(Vector3 vector, float value) { return {value, vector.y, vector.z}; }

// ---- seafood, machines, belts
constexpr eMachineType ToMachineType(SeafoodType type) { return eMachineType(int(type) + 1); }
constexpr SeafoodType ToSeafoodType(eMachineType type) { return SeafoodType(int(type) - 1); }  // -1 for None, which has no seafood
// Seconds between two slots of the belt of a worker's machine, at the belt's speed in Init(); 0.3 without a belt.
template <class Worker>
float GetCaseGapTime(const Worker& worker) {
    auto* machine = worker.GetProcessingMachine();
    return machine && machine->_mainConveyorBeltCom ? machine->_mainConveyorBeltCom->GetCaseGapTime() : 0.3f;
}

// ---- dates: throw std::out_of_range outside the years 1 to 9999
int64_t NowTick();
DateTime ToDateTime(int64_t tick);            // from UTC ticks to local time
DateTime ToDateFrom13Digits(int64_t tick);    // from milliseconds since 1970
DateTime ToDateFrom10Digits(int64_t tick);    // from seconds since 1970

// ---- UI rectangles: lower left, upper left, upper right, lower right
std::array<Vector3, 4> GetRectCorners(const UiRect& rect);
Vector3 GetRectCorner(const UiRect& rect, int index);
Vector3 GetRectCenter(const UiRect& rect);
}  // namespace ExpansionMethod

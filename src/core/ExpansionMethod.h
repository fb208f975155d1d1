#pragma once
// Small functions for random choices, lists, numbers and texts.
#include <string>
#include <string_view>
#include <vector>

#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "engine/numbers/Random.h"
#include "engine/tween/Ease.h"

namespace ExpansionMethod {

// ---- random choice
template <class T>
T GetRandomElement(const std::vector<T>& ts) {
    if (ts.empty()) {
        DebugLog("List is null or empty!!");
        return T();
    }
    return ts[size_t(Random::Shared().Range(0, int(ts.size())))];  // takes no random number when there is only one element
}
// Offers the elements to `func` in random order until it accepts one. Returns T() when it accepts none.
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
// Picks a key by its weight. The order of the entries decides which random number gives which key.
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
    throw std::logic_error("no element was chosen: a weight is negative, or the rounding error is too large");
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
// ---- numbers and texts
std::vector<int> GetListIntByStr(std::string_view _str, char c);  // skips empty parts; throws when a part isn't an integer
inline float GetInterpolation(float startValue, float endValue, float pos, Ease easingMethod = Ease::Linear) {
    return startValue + (endValue - startValue) * ApplyEase(easingMethod, pos);
}
}  // namespace ExpansionMethod

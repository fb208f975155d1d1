#pragma once
// Small operations that nearly every feature uses: picks from lists and by weights, searches in lists.
#include <string>
#include <string_view>
#include <vector>

#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "engine/numbers/Random.h"
#include "engine/tween/Ease.h"

namespace ExpansionMethod {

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
std::vector<int> GetListIntByStr(std::string_view _str, char c);  // throws on a piece that is no number
inline float GetInterpolation(float startValue, float endValue, float pos, Ease easingMethod = Ease::Linear) {
    return startValue + (endValue - startValue) * ApplyEase(easingMethod, pos);
}
}  // namespace ExpansionMethod

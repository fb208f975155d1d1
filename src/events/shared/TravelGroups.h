#pragma once
// Guests in groups that set out one after another, round and round.
#include <algorithm>
#include <vector>

#include "engine/scene/Ref.h"

template <class T>
class TravelGroups {
public:
    using Group = std::vector<Ref<T>>;
    void Join(T& guest, size_t index) {
        if (index >= groups_.size()) groups_.resize(index + 1);
        Group& group = groups_[index];
        if (std::find(group.begin(), group.end(), &guest) == group.end()) group.push_back(&guest);
    }
    void Leave(T& guest) {
        for (Group& group : groups_) std::erase_if(group, [&](const Ref<T>& one) { return !one || one == &guest; });
    }
    // One that is empty keeps its turn until somebody joins it.
    Group Next() {
        if (groups_.empty() || groups_[round_].empty()) return {};
        size_t now = round_;
        round_ = (round_ + 1) % groups_.size();
        return groups_[now];
    }

private:
    std::vector<Group> groups_;
    size_t round_ = 0;
};

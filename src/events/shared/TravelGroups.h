#pragma once
// Groups of visitors or residents that take turns: after the last group, the first one is next again.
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
    Group GetVisitorByTurn(size_t turn) const { return turn < groups_.size() ? groups_[turn] : Group(); }
    // An empty group keeps its turn until somebody joins it.
    Group Next() {
        Group now = GetVisitorByTurn(round_);
        if (!now.empty()) round_ = (round_ + 1) % groups_.size();
        return now;
    }

private:
    std::vector<Group> groups_;
    size_t round_ = 0;
};

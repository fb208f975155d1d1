#pragma once
// All objects of one kind in the world, so that the arrows of a panel can lead from one to another. The order is that in which they joined;
// after the last one comes the first. Destroyed objects leave the ring.
//
//     class MarketRoomCom : public Component, public InRing<MarketRoomModel>  // each house
//     JoinRing();
#include <vector>

#include "engine/Context.h"
#include "engine/scene/Ref.h"
#include "models/ICameraTargetFinder.h"

template <class T>
class TargetRing {
public:
    using Finder = ICameraTargetFinder<T>;
    static TargetRing& Inst() { return Context::Of<TargetRing>(); }

    void Join(Finder& one) {
        if (IndexOf(one) == all_.size()) all_.push_back(&one);
    }
    Finder* StepFrom(Finder& one, int steps) {
        size_t at = IndexOf(one), count = all_.size();
        return at == count ? nullptr : all_[size_t(int(at + count) + steps) % count].Get();
    }

private:
    size_t IndexOf(const Finder& one) {
        std::erase_if(all_, [](const Ref<Finder>& finder) { return !finder; });
        return size_t(std::find_if(all_.begin(), all_.end(), [&](const Ref<Finder>& finder) { return finder.Get() == &one; }) - all_.begin());
    }
    std::vector<Ref<Finder>> all_;
};

template <class T>
class InRing : public ICameraTargetFinder<T> {
public:
    ICameraTargetFinder<T>* GetNextTarget() override { return TargetRing<T>::Inst().StepFrom(*this, 1); }
    ICameraTargetFinder<T>* GetPrevTarget() override { return TargetRing<T>::Inst().StepFrom(*this, -1); }

protected:
    ~InRing() = default;
    void JoinRing() { TargetRing<T>::Inst().Join(*this); }
};

#pragma once
// A number shown as a heap: the first `count` children of an object are visible. The count can be higher than the number of children.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class CasesCom;

class ObjectHeap : public Tracked {
public:
    // Shows or hides the objects that are already in `places`.
    explicit ObjectHeap(GameObject* places, int count = 0);
    ObjectHeap(GameObject* places, SeafoodType seafood, ProcessType process, int count = 0);  // shows covered crates
    ~ObjectHeap() override { Dispose(); }

    void AddObject(const Callback<void()>& after = {});  // calls `after` only if there was a place for the object
    // Takes `count` objects off the heap, or all if there are fewer, and sets `count` to the number taken. Returns one crate that stands
    // for all of them. Returns null if none was taken, or if the objects aren't crates.
    CasesCom* RemoveObject(int& count);
    void Dispose();  // removes its crates and sets the count to 0
    int ObjectCount() const { return count_; }
    void SetObjectCount(int count);
    CasesCom* Cases() const;         // one of its crates; null if it isn't a heap of crates
    void SetCases(CasesCom* crate);  // changes the heap to crates of this kind
    int MaxCount() const { return int(slots_.size()); }
    bool CanRemoveObject() const { return count_ > 0; }
    bool IsHeapFull() const { return count_ >= MaxCount(); }

private:
    void Show(int place, bool isShown);
    struct Kind {
        SeafoodType seafood;
        ProcessType process;
        bool isCovered;
    };
    void Fill();
    void ReleaseCrates();
    std::vector<Ref<GameObject>> slots_;
    std::vector<Ref<CasesCom>> crates_;  // one in each place
    std::optional<Kind> kind_;
    int count_ = 0;
};

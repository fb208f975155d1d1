#pragma once
// A number shown as a pile: the first so many children of a root are visible. More than it has places for only count.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class CasesCom;

class ObjectHeap : public Tracked {
public:
    explicit ObjectHeap(GameObject* places, int count = 0);                                  // of whatever lies in the places
    ObjectHeap(GameObject* places, SeafoodType seafood, ProcessType process, int count = 0);  // of finished crates
    ~ObjectHeap() override { Dispose(); }

    void AddObject(const Callback<void()>& after = {});  // called back when there was a place
    CasesCom* RemoveObject(int& count);                  // takes so many, fewer when it has fewer, and hands out one crate for them
    void Dispose();                                      // its crates go back
    int ObjectCount() const { return count_; }
    int MaxCount() const { return int(places_.size()); }
    bool CanRemoveObject() const { return count_ > 0; }
    bool IsHeapFull() const { return count_ >= MaxCount(); }

private:
    void Show(int place, bool isShown);
    CasesCom* MakeCrate() const;
    std::vector<Ref<GameObject>> places_;
    std::vector<Ref<CasesCom>> crates_;
    std::optional<SeafoodType> seafood_;
    ProcessType process_{};
    int count_ = 0;
};

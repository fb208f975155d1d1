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
    void SetObjectCount(int count);
    CasesCom* Cases() const;         // one of its kind; none when it isn't a pile of crates
    void SetCases(CasesCom* crate);  // it becomes a pile of this kind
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

#pragma once
// The warehouse's heap of one seafood. What lies on it is saved; some of it may be claimed by who is on his way to fetch it.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "world/logistics/CrateClaim.h"

class GridLayoutGroup3DCom;
class WarehouseHeapInfoCom;

class WareHouseHeapCom : public Component, public ICrateHeap {
    LISTED
public:
    void Init(SeafoodType type, int casesCount);
    Signal<>& OnChanged() { return changed_; }  // of the count

    void AddCases();  // one more, if there is room
    CrateClaim Claim(int casesCount);  // from the top; fewer when there aren't as many

    int Count() const;                  // that lie here
    int RealCaseCount() const;          // that nobody has claimed
    int MaxCount() const;
    bool IsFull() const { return Count() >= MaxCount(); }
    bool IsEmpty() const { return RealCaseCount() < 1; }

    void Remove(const Crates& crates) override;
    void Free(const Crates& crates) override;

private:
    void Put();
    void Refresh();
    void HideInner();
    void ShowCount();  // while a machine makes this seafood
    bool IsClaimed(GameObject* crate) const;
    SeafoodType type_ = SeafoodType::Salmon;
    Ref<GridLayoutGroup3DCom> grid_;
    Ref<WarehouseHeapInfoCom> info_;
    std::vector<int> claimed_;  // instance ids
    Signal<> changed_;
};

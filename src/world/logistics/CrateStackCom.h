#pragma once
// Crates of one seafood or of several on the slots of a grid. Some of them may be claimed by who is on his way to fetch them; they lie there
// until he comes. What lies here is what its owner saves, with what is on its way from here: who leaves the game before it arrives finds it
// here again.
#include <functional>
#include <map>
#include <optional>

#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/tween/Hop.h"
#include "world/logistics/CrateClaim.h"

class GridLayoutGroup3DCom;

class CrateStackCom : public Component, public ICrateHeap {
    REFLECTED
public:
    Signal<>& OnChanged() { return changed_; }  // of the count
    // One more, which hops there from where it was held; false when there is no room.
    bool Add(SeafoodType type, std::optional<WorldPose> from = {});
    static WorldPose StackPose(const WorldPose& foot, int place) { return {foot.position + Vector3(0, 0.46f * float(place), 0), foot.rotation}; }  // of crates in hands
    void Fill(SeafoodType type, int count);     // with what was saved: nobody is told. What has no room now comes back another time

    enum class Load { OneKind, AnyKind };
    using Kinds = std::function<bool(SeafoodType)>;
    // Promised from the top, what nobody else has claimed; fewer when there aren't as many. A load of one kind ends where another one comes.
    CrateClaim RemoveCase(int maxCount, Load load = Load::OneKind, const Kinds& isWanted = {});  // without a choice all are

    int Count() const { return Object()->ChildCount(); }
    int Count(SeafoodType type) const;
    int OnTheWay(SeafoodType type) const;
    int RealCaseCount() const { return Count() - int(claimed_.size()); }  // that nobody has claimed
    int MaxCount() const;
    bool IsFull() const { return Count() >= MaxCount(); }
    bool IsEmpty() const { return RealCaseCount() < 1; }

    void Remove(const Crates& crates) override;
    void Free(const Crates& crates) override;
    void SetOff(SeafoodType type, int count) override { onTheWay_[type] += count; }
    void Arrive(SeafoodType type, int count) override;

protected:
    virtual void Refresh();
    virtual ProcessType StageOf(SeafoodType type) const;  // the highest that its line reaches
    GridLayoutGroup3DCom& Grid() const;

private:
    GameObject* Put(SeafoodType type);
    void HideInner();
    bool IsClaimed(GameObject* crate) const;
    std::vector<int> claimed_;  // instance ids
    std::map<SeafoodType, int> onTheWay_;
    Signal<> changed_;
};

#pragma once
// Crates of one or several seafoods on the slots of a grid. Some may be claimed by carriers who are on their way; these crates stay until
// they are fetched. The owner saves the crates. The warehouse and the market's yard also save those that porters and forklifts are carrying
// away: if the game ends before they arrive, they are here again at the next start.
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
    Signal<>& OnChanged() { return changed_; }  // called when a crate is added or removed, or is no longer being carried
    // Adds a crate, which hops to its slot from the pose `from`, if given. False if the stack is full.
    bool Add(SeafoodType type, std::optional<WorldPose> from = {});
    // Pose of a crate in a stack that begins at `foot`; `place` 0 is the lowest.
    static WorldPose StackPose(const WorldPose& foot, int place) { return {foot.position + Vector3(0, 0.46f * float(place), 0), foot.rotation}; }
    // Adds saved crates without calling OnChanged(). Crates without space count as being on the way, up to MaxCount(). If the owner also
    // saves CountInTransit(), the next start tries again to add them; otherwise they are lost.
    void Fill(SeafoodType type, int count);

    enum class Load { OneKind, AnyKind };
    using Kinds = std::function<bool(SeafoodType)>;
    // Claims crates that nobody else has claimed, from the top; fewer than `maxCount` if there aren't enough. With Load::OneKind the claim
    // ends before the first crate of another seafood.
    CrateClaim RemoveCase(int maxCount, Load load = Load::OneKind, const Kinds& isWanted = {});  // without `isWanted`, all seafoods are wanted

    int Count() const { return Object()->ChildCount(); }
    int Count(SeafoodType type) const;
    int CountInTransit(SeafoodType type) const;
    int RealCaseCount() const { return Count() - int(claimed_.size()); }  // crates that nobody has claimed
    int MaxCount() const;
    bool IsFull() const { return Count() >= MaxCount(); }
    bool IsEmpty() const { return RealCaseCount() < 1; }

    void Remove(const Crates& crates) override;
    void Free(const Crates& crates) override;
    void SetOff(SeafoodType type, int count) override { inTransit_[type] += count; }
    void Arrive(SeafoodType type, int count) override;

protected:
    virtual void Refresh();
    virtual ProcessType StageOf(SeafoodType type) const;  // processing step to show; by default the highest that the seafood's line reaches
    GridLayoutGroup3DCom& Grid() const;

private:
    GameObject* Put(SeafoodType type);
    void HideInner();
    bool IsClaimed(GameObject* crate) const;
    std::vector<int> claimed_;  // instance ids
    std::map<SeafoodType, int> inTransit_;
    Signal<> changed_;
};

#pragma once
// One line of the market: a counter with its shelves, its clerk and its porter, and the people who wait before it. It sells three seafoods.
#include <optional>

#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"
#include "engine/tween/Hop.h"
#include "world/presentation/BubbleRequests.h"

class CrateStackCom;
class MarketModel;
class ResidentCom;
class WaitingLineCom;
class WorkerBaseCom;

class MarketLineCom : public Component {
    REFLECTED
public:
    struct Sale {
        ResidentCom* guest;
        bool isServed;
        SeafoodType seafood;  // what he has got, or would have liked
        WorldPose from;       // there it was held
    };
    Callback<void(const Sale&)> OnDone;  // he has left the line
    void Init(MarketModel& model, int index);

    bool Sells(SeafoodType seafood) const;
    bool Put(SeafoodType seafood, std::optional<WorldPose> from = {});  // onto the shelves; false when they are full
    int Room() const;               // crates that they still take
    bool Join(ResidentCom& guest);  // false when too many wait already
    bool IsTillFull() const;        // nobody sells until the player has taken the market's money
    void ShowStaff();               // managers stand here themselves once they are hired
    WorkerBaseCom* Clerk() const { return clerk_.Get(); }
    CrateStackCom& Shelves() const;
    void UpdateQueue();

private:
    void OnTurn();
    Routine Serve();
    void Dismiss(bool isServed, SeafoodType seafood, const WorldPose& from = {});
    void Say(ResidentCom& guest, SeafoodType seafood, bool isMissing);
    void EarnFor(int crates);
    int Capacity() const;
    SeafoodType Kind(int i) const { return SeafoodType(3 * index_ + i); }
    Ref<CrateStackCom> shelves_;
    Ref<WaitingLineCom> queue_;
    Ref<GameObject> clerkPlace_, porterPlace_, shelfPoint_;
    Ref<WorkerBaseCom> clerk_, porter_;
    Ref<MarketModel> model_;
    TimeCounterBubbleInfo time_;
    ResidentBubbleInfo wish_;
    int index_ = 0;
    bool isServing_ = false;
};

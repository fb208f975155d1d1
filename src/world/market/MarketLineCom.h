#pragma once
// One line of the market: a counter with shelves, a clerk, a porter and a queue of customers. It sells three seafoods.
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
        SeafoodType seafood;  // what the customer got; any seafood of the line if not served
        WorldPose from;       // pose of the goods in the porter's hands
    };
    Callback<void(const Sale&)> OnDone;  // called when a customer has left the line
    void Init(MarketModel& model, int index);

    bool Sells(SeafoodType seafood) const;
    bool Put(SeafoodType seafood, std::optional<WorldPose> from = {});  // puts a crate onto the shelves; false if they are full
    int Room() const;               // free places for crates on the shelves
    bool Join(ResidentCom& guest);  // false if the queue is full
    bool IsTillFull() const;        // the market's heap of money is full, so the line sells nothing
    void ShowStaff();               // shows the line's manager, if hired, in place of the clerk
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
    SeafoodType Kind(int i) const { return KindInRoom(index_, i); }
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

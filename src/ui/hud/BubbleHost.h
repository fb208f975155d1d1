#pragma once
// Shows bubbles above things in the world; events request them. Each top bar and most main panels have a BubbleHost for the bubbles in
// their template. If the template lacks a kind of bubble, its events are ignored.
//
//     m_bubbles = std::make_unique<BubbleHost>(*m_go());   // template: <Bubbles name="BubbleNode"/>
#include <map>
#include <set>

#include "core/Events.h"
#include "engine/scene/Object.h"

class BubbleCom;
class CanUnlockTip;
class EventArgs;
struct BubbleInfo;

class BubbleHost : public Tracked {
public:
    explicit BubbleHost(GameObject& panel);
    CanUnlockTip* GetUnlockTipCom() const;  // the tip that was created last, or null

private:
    struct Kind {
        Ref<BubbleCom> original;              // the bubble in the template; copies are created beside it
        std::map<int, Ref<BubbleCom>> shown;  // reused bubbles, by request id or thing's id; 0 for single bubbles
        Ref<BubbleCom> last;
    };
    using Handler = void (BubbleHost::*)(Kind& kind, const EventArgs& args);
    template <class T>
    void Handle(GameObject& panel, Events event, Handler handler);
    static BubbleCom* Make(const Kind& kind);
    static BubbleCom* Make(Kind& kind, int key);

    // One bubble for each id. A new request restarts it.
    void ShowPerId(Kind& kind, const EventArgs& args);
    // A single bubble, which moves from thing to thing.
    void ShowSingle(Kind& kind, const EventArgs& args);
    // Shows a new bubble for each request. The bubble closes automatically.
    void ShowAnother(Kind& kind, const EventArgs& args);
    // Shows a circular timer above a thing. If one is already running there, logs an error instead.
    void ShowCircularTimer(Kind& kind, const EventArgs& args);
    void OnAddDialogBubble(Kind& kind, const EventArgs& args);  // an open bubble isn't replaced
    void OnRemoveDialogBubble(const EventArgs& args);
    // One bubble above each thing. It is hidden and shown again instead of being replaced.
    void ShowTreasure(Kind& kind, const EventArgs& args);
    void TakeTreasure(const EventArgs& args);
    // Counts one more tap in the bubble above a crate that needs several taps to open. The game never triggers OnClickRowFish, which calls this.
    void Tap(Kind& kind, const EventArgs& args);
    void TakeFish(const EventArgs& args);
    // One bubble above each building. A new request updates it.
    void ShowEarnings(Kind& kind, const EventArgs& args);
    void ShowJump(Kind& kind, const EventArgs& args);
    void ShowOnce(Kind& kind, const EventArgs& args);

    std::map<Events, Kind> kinds_;
    std::set<int> timed_;  // ids of things that have a circular timer
};

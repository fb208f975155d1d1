#pragma once
// Pins the bubbles that a world's things ask for by events. Each world's main panel makes one over its template's bubbles; a kind
// that the template lacks is a kind that this world doesn't have.
//
//     m_bubbles = std::make_unique<BubbleHost>(*m_go());   // <Bubbles name="BubbleNode"/> has all kinds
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
    CanUnlockTip* GetUnlockTipCom() const;  // the last one that was made

private:
    struct Kind {
        Ref<BubbleCom> original;             // its copies stand beside it
        std::map<int, Ref<BubbleCom>> shown;  // those that are asked for again
        Ref<BubbleCom> last;
    };
    using Handler = void (BubbleHost::*)(Kind& kind, const EventArgs& args);
    template <class T>
    void Serve(GameObject& panel, Events event, Handler handler);
    static BubbleCom* Make(const Kind& kind);
    static BubbleCom* Make(Kind& kind, int key);

    void Keep(Kind& kind, const EventArgs& args);         // one bubble for each id, which begins anew
    void ShowSingle(Kind& kind, const EventArgs& args);   // a single one, which goes from thing to thing
    void ShowAnother(Kind& kind, const EventArgs& args);  // a new one each time, which goes by itself
    void Round(Kind& kind, const EventArgs& args);        // one at a time over each thing
    void OnAddDialogBubble(Kind& kind, const EventArgs& args);  // who speaks isn't interrupted
    void OnRemoveDialogBubble(const EventArgs& args);
    void Treasure(Kind& kind, const EventArgs& args);  // stays, and is switched off and on
    void TakeTreasure(const EventArgs& args);
    void Tap(Kind& kind, const EventArgs& args);       // one more on a crate that taps open
    void TakeFish(const EventArgs& args);
    void Earn(Kind& kind, const EventArgs& args);      // one over each building, which looks again
    void ShowJump(Kind& kind, const EventArgs& args);
    void Point(Kind& kind, const EventArgs& args);

    std::map<Events, Kind> kinds_;
    std::set<int> timed_;  // things with a circle timer
};

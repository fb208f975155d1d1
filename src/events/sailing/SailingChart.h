#pragma once
// The chart of the sailing adventure: the boat on its way from place to place, how far it is to the next one, and the button that spends
// points on it.
#include "core/EventArgs.h"
#include "core/TimeCounter.h"
#include "engine/ui/Widget.h"
#include "events/sailing/EventPointCom.h"

class SailingChart : public Component {
    LISTED
public:
    void Begin();          // markers and boat where they are
    void Refresh();
    void Look();           // at what matters now
    void GoAhead();
    static void SayItIsOver();  // and whether something can still be fetched
    void Update() override;
    void OnDisable() override;

private:
    // Which way the boat is on, and after the point how much of it lies behind.
    float Target() const;
    Vector2 At(float place) const;
    void UpdateBoatTargetPos();
    Routine Arrive(size_t marker, float seconds);
    Routine Celebrate();
    void ShowTips(const EventPointCom* marker);
    void TurnBoat();
    void ShowShip();
    void ScrollTo(Vector2 place, float seconds);
    void OnSailingEventFinish(const EventArgs& args);
    bool IsFinish() const;
    Ref<ScrollView> MainAdventure;
    Ref<GameObject> Point, EventTips, Boat, Consume, Hand;
    Ref<Text> TipsText, GoAheadText, ConsumeTxt;
    Ref<Image> BoatImg;
    Ref<Button> GoAheadButton;
    std::vector<Ref<EventPointCom>> m_eventPoints;
    Ref<const EventPointCom> m_tipsFollowTarget;
    float m_boatTarget = 0, m_boatCurrent = 0, m_BoatStart = 0;
    TimeCounter m_boatAnimTimer{0.15f, 0.15f};
    int _lastShipLv = 0;
    bool animating = false;
};

#pragma once
// The chart of the sailing adventure: the boat on its way from place to place, how far it is to the next one, and the button that spends
// points on it.
#include "core/TimeCounter.h"
#include "engine/ui/Widget.h"
#include "events/sailing/EventPointCom.h"

class SailingChart : public Component {
    REFLECTED
public:
    void Begin();          // markers and boat where they are
    void UpdateAdventurePanel();
    void UpdateBoatPos();   // each frame
    void FocusOnCurrent();  // at what matters now
    void OnDisable() override;
    static void ShowEventOver();  // and whether something can still be fetched
    static std::string ShipPicture(int lv);
    static void ChangeSailingAdventureTutorialIndex(bool isGoAhead);  // the hands lead to this page, and then to its button

private:
    // Which way the boat is on, and after the point how much of it lies behind.
    float Target() const;
    Vector2 GetPathPosition(float pos) const;
    float MapHeight() const;                   // that can be scrolled
    float NormalizedPos(Vector2 place) const;  // how far up the chart is scrolled when it shows this place
    float GetBoatNormalizedPos() const { return NormalizedPos(GetPathPosition(m_boatTarget)); }
    void OnClickAdventureGoAhead();
    void OnClickDisabled();
    void PlaceBoat();  // where she is, without a voyage
    void UpdateBoatTargetPos();
    Routine Arrive(size_t marker, float seconds);
    Routine Celebrate();
    void ShowDialog(const EventPointCom* eventPoint);
    void UpdateTipsPos();
    void TurnBoat();
    void ShowShip();
    Ref<ScrollView> MainAdventureSRct;
    Ref<GameObject> PointTrans, EventTips, Boat, ConsumeTrans;
    Ref<Text> TipsText, GoAheadText, ConsumeTxt;
    Ref<Image> BoatImg;
    Ref<Button> GoAheadButtonBtn;
    std::vector<Ref<EventPointCom>> m_eventPoints;
    Ref<const EventPointCom> m_tipsFollowTarget;
    float m_boatTarget = 0, m_boatCurrent = 0, m_BoatStart = 0;
    TimeCounter m_boatAnimTimer{0.15f, 0.15f};
    int _lastShipLv = 0;
    bool animating = false;
};

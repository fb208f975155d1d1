#pragma once
// The chart of the sailing adventure. It shows the boat on its way from place to place and the points to the next place. A button spends
// points to move the boat.
#include "core/TimeCounter.h"
#include "engine/ui/Widget.h"
#include "events/sailing/EventPointCom.h"

class SailingChart : public Component {
    REFLECTED
public:
    void Begin();  // connects the markers with the route's places, and positions the boat
    void UpdateAdventurePanel();
    void UpdateBoatPos();   // call it in each frame
    void FocusOnCurrent();  // scrolls to the boat, or to a waiting prize when the event is over
    void OnDisable() override;
    static void ShowEventOver();  // says that the event is over, and whether prizes can still be taken
    static std::string ShipPicture(int lv);
    // Continues the tutorial if its hand points at the button that the player has tapped. `isGoAhead` is true for the button that moves the
    // boat, and false for the tab that opens this page.
    static void ChangeSailingAdventureTutorialIndex(bool isGoAhead);

private:
    // The position to which the boat moves. For example, 3.25 is a quarter of the path that leads to the marker with index 3.
    float Target() const;
    Vector2 GetPathPosition(float pos) const;
    float MapHeight() const;                   // height that can be scrolled
    float NormalizedPos(Vector2 place) const;  // scroll position that shows this place: 0 is the bottom, 1 the top
    float GetBoatNormalizedPos() const { return NormalizedPos(GetPathPosition(m_boatTarget)); }
    void OnClickAdventureGoAhead();
    void OnClickDisabled();
    void PlaceBoat();  // moves the boat without animation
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

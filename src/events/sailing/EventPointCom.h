#pragma once
// The marker of a place on the sailing adventure's chart. It lights the dots that lead to it as the boat comes closer. Once the boat has
// reached the place, a tap opens it until the player has used all turns there.
#include "core/EventArgs.h"
#include "engine/nav/BezierPath.h"
#include "engine/ui/Widget.h"
#include "events/sailing/SailingEventModel.h"

class EventPointCom : public Component {
    REFLECTED
public:
    void Initial(SailingEventModel& sailingEvent, const EventPointCom* before);
    void UpdateEventView();
    void ClickSelfButton();
    // Position on the path to this marker, in the same coordinates as Place(). `point` is the share of that path, 0 to 1.
    Vector2 GetPoint(float point) const;
    float GetRotation(float point) const;  // direction of the path at this share of it, in degrees
    Vector2 Place() const { return Object()->Rect()->AnchoredPosition(); }
    int GetEventPointDiffWithSailingUsed() const;  // points that the boat still needs to reach this place
    float Progress() const { return m_eventModel->Progress(); }
    SailingEventState State() const { return m_eventModel->CurrentState(); }

private:
    void TakeDots(const EventPointCom* before);
    void ShowState(SailingEventState state);
    void Hide(bool hide);
    void OnEventsFinish(const EventArgs& args);
    Ref<Button> selfButton;
    Ref<Image> ring, eventIcon;
    Ref<GameObject> unknowEvent, shine;
    Ref<SailingEventModel> m_eventModel;
    SailingEventState m_lastState = SailingEventState::None;
    std::vector<Ref<Image>> m_dots;
    BezierPath path_;
    bool _animating = false;
};

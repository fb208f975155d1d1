#pragma once
// The marker of a place on the chart. It shows how near the boat is, lights the dots on the way there, and opens the place when it is tapped.
#include "engine/nav/BezierPath.h"
#include "engine/ui/Widget.h"
#include "events/sailing/SailingEventModel.h"

class EventPointCom : public Component {
    LISTED
public:
    void Initial(const SailingEventModel& place, const EventPointCom* before);
    void UpdateEventView();
    void ClickSelfButton();
    void OnEventsFinish();                         // its last choice was made
    Vector2 GetPoint(float share) const;           // of the way here from the marker before, seen from the chart's middle
    Vector2 Place() const { return Object()->Rect()->AnchoredPosition(); }
    int GetEventPointDiffWithSailingUsed() const;  // points that are missing
    float Progress() const { return m_eventModel->Progress(); }
    int Id() const { return m_eventModel->Id(); }
    SailingEventState State() const { return m_eventModel->CurrentState(); }

private:
    void TakeDots(const EventPointCom* before);
    void ShowState(SailingEventState state);
    void Hide(bool hide);
    Ref<Button> selfButton;
    Ref<Image> ring, eventIcon;
    Ref<GameObject> unknowEvent, shine;
    std::optional<SailingEventModel> m_eventModel;
    SailingEventState m_lastState = SailingEventState::None;
    std::vector<Ref<Image>> m_dots;
    BezierPath way_;
    bool _animating = false;
};

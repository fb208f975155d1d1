#pragma once
// The marker of a place on the chart. It shows how near the boat is, lights the dots on the way there, and opens the place when it is tapped.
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
    Vector2 GetPoint(float point) const;           // after this share of the way here from the marker before, seen from the chart's middle
    float GetRotation(float point) const;          // of the way there, in degrees
    Vector2 Place() const { return Object()->Rect()->AnchoredPosition(); }
    int GetEventPointDiffWithSailingUsed() const;  // points that are missing
    float Progress() const { return m_eventModel->Progress(); }
    SailingEventState State() const { return m_eventModel->CurrentState(); }

private:
    void TakeDots(const EventPointCom* before);
    void ShowState(SailingEventState state);
    void Hide(bool hide);
    void OnEventsFinish(const EventArgs& args);  // the last choice of a place was made
    Ref<Button> selfButton;
    Ref<Image> ring, eventIcon;
    Ref<GameObject> unknowEvent, shine;
    Ref<SailingEventModel> m_eventModel;
    SailingEventState m_lastState = SailingEventState::None;
    std::vector<Ref<Image>> m_dots;
    BezierPath path_;
    bool _animating = false;
};

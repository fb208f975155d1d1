#include "events/sailing/EventPointCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "events/sailing/SailingAdventureEventsPanel.h"
#include "events/sailing/SailingAdventureSystem.h"

FIELDS_OF(EventPointCom, Component, selfButton, ring, eventIcon, unknowEvent, shine)

static constexpr float Dim = 0.4f;
static void FadeTo(Graphic* graphic, float alpha, float seconds) {
    if (std::abs(graphic->Color().a - alpha) > 0.01f && !Tweens::IsTweening(graphic->Object())) Tweens::Fade(graphic, alpha, seconds);
}

void EventPointCom::Initial(SailingEventModel& sailingEvent, const EventPointCom* before) {
    m_eventModel = &sailingEvent;
    EvtDispatcher::AddListener(Events::OnSailingEventFinish, {this, &EventPointCom::OnEventsFinish});
    selfButton->OnClick().Add({this, &EventPointCom::ClickSelfButton});
    TakeDots(before);
    UpdateEventView();
}

// Moves the dots to the chart, so that they are drawn below all markers, and lays the path through the dots.
void EventPointCom::TakeDots(const EventPointCom* before) {
    GameObject* chart = Object()->Parent();
    std::vector<Vector2> points;
    if (before) points.push_back(before->Place());
    for (GameObject* dot : Object()->Children()) {
        if (!dot->Name().starts_with("track_dot")) continue;
        Vector2 at = Place() + dot->Rect()->AnchoredPosition();
        dot->SetParent(chart);
        dot->SetSiblingIndex(0);
        dot->Rect()->SetAnchoredPosition(at);
        dot->Get<Image>()->SetColor({1, 1, 1, Dim});
        m_dots.push_back(dot->Get<Image>());
        points.push_back(at);
    }
    points.push_back(Place());
    path_ = BezierPath(points);
}

Vector2 EventPointCom::GetPoint(float point) const { return path_.PointAt(path_.Length() * std::clamp(point, 0.0f, 1.0f)); }
float EventPointCom::GetRotation(float point) const { return path_.AngleAt(path_.Length() * std::clamp(point, 0.0f, 1.0f)); }
int EventPointCom::GetEventPointDiffWithSailingUsed() const { return m_eventModel->EventPoint() - SailingAdventureSystem::Inst().GetSailingPointUsed(); }

void EventPointCom::ClickSelfButton() {
    if (m_eventModel->CurrentState() == SailingEventState::Ready) SailingAdventureEventsPanel::AddPanel(*m_eventModel);
}

void EventPointCom::UpdateEventView() {
    if (!m_eventModel || _animating) return;
    m_eventModel->UpdateState();
    SailingEventState state = m_eventModel->CurrentState();
    if (std::exchange(m_lastState, state) != state) ShowState(state);
    float progress = Progress(), dots = float(m_dots.size());
    for (size_t i = 0; i < m_dots.size(); ++i) FadeTo(m_dots[i].Get(), progress >= float(i) / dots ? 1 : Dim, 0.4f);
    Hide(std::abs(progress - 1) < 0.2f);
}

void EventPointCom::ShowState(SailingEventState state) {
    using enum SailingEventState;
    unknowEvent->SetActive(state == NotReady);
    eventIcon->Object()->SetActive(state != NotReady);
    ring->SetSprite(state == Ready ? "Sailing/marker_ready" : state == NotReady ? "Sailing/marker_unknown" : "Sailing/marker");
    ring->Object()->SetActive(state != Complete);
    shine->SetActive(state == Ready);
    eventIcon->SetSprite(m_eventModel->GetEventNodeIcon());
    Tweens::KillAll(Object());
    if (state != Ready) {
        Tweens::Scale(Object(), 1, 0.3f);
        return;
    }
    constexpr float Large = 1.5f, Small = 1.3f;
    Tweens::Scale(Object(), Large, 0.3f).SetEase(Ease::OutBack);
    Tweens::Scale(Object(), Small, 1).SetEase(Ease::InOutSine).SetDelay(1).SetLoops(-1, Loop::Yoyo);
}

// Fades the marker while the boat covers it.
void EventPointCom::Hide(bool hide) {
    auto* group = Object()->Get<CanvasGroup>();
    float alpha = hide ? Dim : 1;
    // Also start a fade while the marker is animated, because a running fade may still change the alpha.
    if (group->Alpha() != alpha || Tweens::IsTweening(Object())) Tweens::Fade(group, alpha, 0.3f);
}

// [id of the place where the player has used the last turn]
void EventPointCom::OnEventsFinish(const EventArgs& args) {
    if (!m_eventModel || m_eventModel->Id() != args.Get<int>(0)) return;
    UpdateEventView();
    Tweens::CompleteAll(Object());
    Object()->SetLocalScale({1, 1, 1});
    Object()->Get<CanvasGroup>()->SetAlpha(1);
    _animating = true;
    Vector2 rest = Place();
    Object()->Rect()->SetAnchoredPosition(rest + Vector2(0, 300));
    Tweens::AnchorMove(Object(), rest, 0.4f).SetEase(Ease::InExpo).SetDelay(0.2f).OnComplete({this, [this] {
                                                                                                 _animating = false;
                                                                                                 UpdateEventView();
                                                                                             }});
}

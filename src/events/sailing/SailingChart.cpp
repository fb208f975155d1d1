#include "events/sailing/SailingChart.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "models/Texts.h"
#include "tutorial/TutorialModel.h"
#include "ui/pieces/PromptPopPanel.h"

FIELDS_OF(SailingChart, Component, MainAdventureSRct, PointTrans, EventTips, Boat, ConsumeTrans, TipsText, GoAheadText, ConsumeTxt, BoatImg, GoAheadButtonBtn)

static constexpr auto Hint = &TutorialInfo::OpenSailingAdventureTutorialIndex;

static void PlayEffect(const char* name, GameObject* on) {
    GameObject* effect = Mgr::effectMgr()->CreateEffect(name, {0, 0, 0}, true, 2);
    if (!effect) return;
    effect->SetParent(on);
    effect->SetLocalScale({1, 1, 1});
    effect->SetLocalPosition({0, 0, 0});
}

void SailingChart::Begin() {
    const auto& places = SailingEvent().GetAllSailingEventModels();
    for (GameObject* child : PointTrans->Children()) {
        auto* marker = child->Get<EventPointCom>();
        if (!marker) continue;
        size_t index = m_eventPoints.size();
        if (index >= places.size()) {
            Log::Error("the chart has more markers than ActivityEventData has places");
            break;
        }
        marker->Initial(*places[index], index ? m_eventPoints.back().Get() : nullptr);
        m_eventPoints.push_back(marker);
    }
    GoAheadButtonBtn->OnClick().Add({this, &SailingChart::OnClickAdventureGoAhead});
    _lastShipLv = SailingEvent().Lv();
    ShowShip();
    EventTips->SetLocalScale({0, 0, 0});
    PlaceBoat();
    UpdateAdventurePanel();
}

void SailingChart::PlaceBoat() {
    m_boatTarget = m_boatCurrent = m_BoatStart = Target();
    Boat->Rect()->SetAnchoredPosition(GetPathPosition(m_boatCurrent));
    TurnBoat();
    ShowDialog(SailingEvent().IsAdventureFinish() ? nullptr : m_eventPoints.at(size_t(m_boatTarget)).Get());
}

// ---------------------------------------------------------------- the chart
void SailingChart::UpdateAdventurePanel() {
    bool isFinish = SailingEvent().IsAdventureFinish();
    // If the event ends while the chart is open, Finish() may move the boat. Show its new position without animation.
    if (!SailingEvent().EventCheck() && m_boatTarget != Target()) {
        PlaceBoat();
        FocusOnCurrent();
    }
    for (auto& marker : m_eventPoints) marker->UpdateEventView();
    if (int lv = SailingEvent().Lv(); std::exchange(_lastShipLv, lv) != lv) Celebrate();
    GoAheadButtonBtn->SetInteractable(SailingEvent().AdventureCanGoAhead() && !animating);
    GoAheadButtonBtn->OnDisabledTap().Clear();
    if (!animating && !isFinish) GoAheadButtonBtn->OnDisabledTap().Add({this, &SailingChart::OnClickDisabled});
    ConsumeTrans->SetActive(!isFinish);
    GoAheadText->SetText(Localized(isFinish ? "SailingAdventure_AdventureFinish" : "SailingAdventure_GoAhead"));
    ConsumeTxt->SetText(std::to_string(SailingEvent().GetEventPoints()));
}

static constexpr const char* AdventureShip = "SailingEventIconAtlas/boat_0{0}";
std::string SailingChart::ShipPicture(int lv) { return FillText(AdventureShip, lv); }
void SailingChart::ShowShip() { BoatImg->SetSprite(ShipPicture(_lastShipLv)); }

// Routines stop when the page is hidden, so end the animation here and show the current ship.
void SailingChart::OnDisable() {
    animating = false;
    if (_lastShipLv) ShowShip();
}

// Shows the new ship. A button that is held stops repeating its clicks.
Routine SailingChart::Celebrate() {
    EvtDispatcher::Trigger(Events::OnTutorialForceCloseBtn);
    SupportBehavior::AddCallbackAfter(0.4f, {NoOwner, [] { EvtDispatcher::Trigger(Events::OnTutorialForceCloseBtn, {true}); }}, false);
    co_await Seconds(0.3f);
    PlayEffect("StarExplosionOrange", Boat.Get());
    Mgr::audioMgr()->PlaySound("Evolve", true, 1);
    co_await Seconds(0.1f);
    ShowShip();
}

void SailingChart::ShowDialog(const EventPointCom* eventPoint) {
    if (eventPoint) TipsText->SetText(std::to_string(eventPoint->GetEventPointDiffWithSailingUsed()));
    if (m_tipsFollowTarget == eventPoint) return;
    m_tipsFollowTarget = eventPoint;
    UpdateTipsPos();
}

void SailingChart::UpdateTipsPos() {
    Tweens::KillAll(EventTips.Get());
    if (!m_tipsFollowTarget) {
        Tweens::Scale(EventTips.Get(), 0, 0.3f).SetEase(Ease::InBack);
        return;
    }
    constexpr float Beside = 152, Edge = 94;
    Vector2 place = m_tipsFollowTarget->Place();
    // Put the bubble beside the marker, on the side towards the chart's middle, where there is space. If the marker itself is near the
    // middle, put the bubble on the side away from the arriving boat.
    float way = std::abs(place.x) < 50 ? m_tipsFollowTarget->GetPoint(0).x - place.x : place.x, side = way < 0 ? 1 : -1;
    EventTips->Rect()->SetAnchoredPosition(place + Vector2(side * Beside, 0));
    GameObject* pointer = Need<GameObject>(EventTips.Get(), "Pointer");
    pointer->Rect()->SetAnchoredPosition({-side * Edge, 0});
    pointer->SetLocalAngles({0, 0, -side * 90});
    EventTips->SetLocalScale({0, 0, 0});
    Tweens::Scale(EventTips.Get(), 1, 0.3f).SetEase(Ease::OutBack);
}

// ---------------------------------------------------------------- the boat
float SailingChart::Target() const {
    size_t way = size_t(std::min(SailingEvent().CurrentTargetEvent(), int(m_eventPoints.size())) - 1);
    return float(way) + std::clamp(m_eventPoints[way]->Progress(), 0.0f, 0.9999f);
}

Vector2 SailingChart::GetPathPosition(float pos) const { return m_eventPoints.at(size_t(pos))->GetPoint(pos - std::floor(pos)); }

// The ship's sprites face right, so mirror them when the boat sails to the left.
void SailingChart::TurnBoat() {
    const EventPointCom& marker = *m_eventPoints[size_t(m_boatTarget)];
    float from = marker.GetPoint(0).x, to = marker.Place().x;
    Boat->SetLocalScale({to < from ? -1.0f : 1.0f, 1, 1});
}

void SailingChart::ChangeSailingAdventureTutorialIndex(bool isGoAhead) {
    TutorialModel& tutorials = TutorialModel::Inst();
    if (int due = isGoAhead ? 4 : 3; tutorials.At(Hint) == due) tutorials.SetAt(Hint, due + 1);
}

void SailingChart::OnClickAdventureGoAhead() {
    if (animating || !SailingEvent().AdventureCanGoAhead()) return;
    ChangeSailingAdventureTutorialIndex(true);
    SailingEvent().AdventureGoAheadConsume();
    UpdateBoatTargetPos();
    UpdateAdventurePanel();
    Tweens::Scroll(MainAdventureSRct.Get(), {0, GetBoatNormalizedPos()}, 0.15f);
}

void SailingChart::OnClickDisabled() {
    if (!SailingEvent().EventCheck()) return ShowEventOver();
    PromptPopPanel::ShowStr(Localized("SailingAdventure_NoPoints"));
}
void SailingChart::ShowEventOver() { PromptPopPanel::ShowStr(Localized(SailingEvent().IsHaveEventReady() ? "SailingAdventure_Over" : "SailingAdventure_Done")); }

void SailingChart::UpdateBoatTargetPos() {
    size_t before = size_t(m_boatTarget);
    m_BoatStart = m_boatCurrent;
    m_boatAnimTimer.Reset();
    m_boatTarget = Target();
    bool isOver = SailingEvent().IsAdventureFinish();
    if (size_t(m_boatTarget) != before || isOver) Arrive(before, isOver ? 0.5f : 0.4f);
    ShowDialog(isOver ? nullptr : m_eventPoints[size_t(m_boatTarget)].Get());
}

Routine SailingChart::Arrive(size_t marker, float seconds) {
    animating = true;
    PlayEffect("Sparks", m_eventPoints[marker]->Object());
    Mgr::audioMgr()->PlaySound("unlock", true, 1);
    co_await Seconds(seconds);
    animating = false;
    TurnBoat();
    // Three panels are open if nothing covers the chart: the harbour's main panel, its top bar and SailingAdventurePanel. If there are
    // more, or the player has left, don't open the place that the boat has reached. A tap on its shining marker opens it later.
    constexpr int Alone = 3;
    auto* panel = Mgr::uiMgr()->Get<SailingAdventurePanel>();
    if (panel && !panel->IsLeaving() && Mgr::uiMgr()->CurPanelCount() <= Alone) m_eventPoints[marker]->ClickSelfButton();
    UpdateAdventurePanel();
}

void SailingChart::UpdateBoatPos() {
    if (m_boatCurrent == m_boatTarget) return;
    m_boatAnimTimer.Step(Clock::Delta());
    m_boatCurrent = m_boatAnimTimer.IsFinish() ? m_boatTarget : m_BoatStart + (m_boatTarget - m_BoatStart) * m_boatAnimTimer.CurrentTimePercent();
    Boat->Rect()->SetAnchoredPosition(GetPathPosition(m_boatCurrent));
}

float SailingChart::MapHeight() const { return MainAdventureSRct->Content()->Rect()->Size().y - MainAdventureSRct->Object()->Rect()->Size().y; }
float SailingChart::NormalizedPos(Vector2 place) const {
    return MapHeight() <= 0 ? 0 : std::clamp(0.5f + (PointTrans->Rect()->AnchoredPosition().y + place.y) / MapHeight(), 0.0f, 1.0f);
}

// When the event has ended, the boat can't move, so scroll to the first place where a prize waits. It may be far behind the boat.
void SailingChart::FocusOnCurrent() {
    TurnBoat();  // needed if the player left the page before Arrive() turned the boat
    auto waits = std::ranges::find(m_eventPoints, SailingEventState::Ready, [](const Ref<EventPointCom>& marker) { return marker->State(); });
    bool isOver = !SailingEvent().EventCheck() && waits != m_eventPoints.end();
    MainAdventureSRct->SetNormalized({0, isOver ? NormalizedPos((*waits)->Place()) : GetBoatNormalizedPos()});
}

#include "events/sailing/SailingChart.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/Texts.h"
#include "tutorial/TutorialModel.h"
#include "ui/dialogs/PromptPopPanel.h"

FIELDS_OF(SailingChart, Component, MainAdventure, Point, EventTips, Boat, Consume, Hand, TipsText, GoAheadText, ConsumeTxt, BoatImg, GoAheadButton)

static SailingAdventureSystem& Sailing() { return SailingAdventureSystem::Inst(); }
bool SailingChart::IsFinish() const { return Sailing().IsAdventureFinish(); }

static void PlayEffect(const char* name, GameObject* on) {
    GameObject* effect = Mgr::effectMgr()->CreateEffect(name, {0, 0, 0}, true, 2);
    if (!effect) return;
    effect->SetParent(on);
    effect->SetLocalScale({1, 1, 1});
    effect->SetLocalPosition({0, 0, 0});
}

void SailingChart::Begin() {
    std::vector<SailingEventModel> places = SailingEventModel::All();
    for (GameObject* child : Point->Children()) {
        auto* marker = child->Get<EventPointCom>();
        if (!marker) continue;
        size_t index = m_eventPoints.size();
        if (index >= places.size()) {
            Log::Error("the chart has more markers than there are places");
            break;
        }
        marker->Initial(places[index], index ? m_eventPoints.back().Get() : nullptr);
        m_eventPoints.push_back(marker);
    }
    GoAheadButton->OnClick().Add({this, &SailingChart::GoAhead});
    GoAheadButton->OnDisabledTap().Add({this, [this] {
                                            if (animating || IsFinish()) return;
                                            if (!Sailing().IsOpened()) return SayItIsOver();
                                            PromptPopPanel::ShowStr(Localized("SailingAdventure_NoPoints"));
                                        }});
    EvtDispatcher::AddListener(Events::OnSailingEventFinish, {this, &SailingChart::OnSailingEventFinish}, false);
    m_boatTarget = m_boatCurrent = m_BoatStart = Target();
    Boat->Rect()->SetAnchoredPosition(At(m_boatCurrent));
    _lastShipLv = Sailing().model.GetLv();
    ShowShip();
    EventTips->SetLocalScale({0, 0, 0});
    TurnBoat();
    ShowTips(IsFinish() ? nullptr : m_eventPoints.at(size_t(m_boatTarget)).Get());
    Refresh();
}

void SailingChart::SayItIsOver() { PromptPopPanel::ShowStr(Localized(Sailing().IsHaveEventReady() ? "SailingAdventure_Over" : "SailingAdventure_Done")); }

// ---------------------------------------------------------------- what it shows
void SailingChart::Refresh() {
    for (auto& marker : m_eventPoints) marker->UpdateEventView();
    if (int lv = Sailing().model.GetLv(); std::exchange(_lastShipLv, lv) != lv) Celebrate();
    GoAheadButton->SetInteractable(Sailing().AdventureCanGoAhead() && !animating);
    Consume->SetActive(!IsFinish());
    GoAheadText->SetText(Localized(IsFinish() ? "SailingAdventure_AdventureFinish" : "SailingAdventure_GoAhead"));
    GoAheadText->Object()->Rect()->SetAnchoredPosition({0, IsFinish() ? 4.0f : 34.0f});
    ConsumeTxt->SetText(std::to_string(Sailing().model.GetEventPoints()));
    Hand->SetActive(TutorialModel::Inst().At(&TutorialInfo::OpenSailingAdventureTutorialIndex) == 4);
}

void SailingChart::ShowShip() { BoatImg->SetSprite(fmt::format("SailingEventIconAtlas/boat_{:02}", _lastShipLv)); }

// What was under way ends with the page.
void SailingChart::OnDisable() {
    animating = false;
    if (_lastShipLv) ShowShip();
}

// The larger ship.
Routine SailingChart::Celebrate() {
    co_await Seconds(0.3f);
    PlayEffect("StarExplosionOrange", Boat.Get());
    Mgr::audioMgr()->PlaySound("Evolve", true, 1);
    co_await Seconds(0.1f);
    ShowShip();
}

void SailingChart::ShowTips(const EventPointCom* marker) {
    if (marker) TipsText->SetText(std::to_string(marker->GetEventPointDiffWithSailingUsed()));
    if (m_tipsFollowTarget == marker) return;
    m_tipsFollowTarget = marker;
    Tweens::KillAll(EventTips.Get());
    if (!marker) {
        Tweens::Scale(EventTips.Get(), 0, 0.3f).SetEase(Ease::InBack);
        return;
    }
    EventTips->Rect()->SetAnchoredPosition(marker->Place() + Vector2(0, 60));
    EventTips->SetLocalScale({0, 0, 0});
    Tweens::Scale(EventTips.Get(), 1, 0.3f).SetEase(Ease::OutBack);
}

void SailingChart::OnSailingEventFinish(const EventArgs& args) {
    for (auto& marker : m_eventPoints)
        if (marker->Id() == args.Get<int>(0)) marker->OnEventsFinish();
}

// ---------------------------------------------------------------- the boat
float SailingChart::Target() const {
    size_t way = size_t(std::min(Sailing().CurrentTargetEvent(), int(m_eventPoints.size())) - 1);
    return float(way) + std::clamp(m_eventPoints[way]->Progress(), 0.0f, 0.9999f);
}

Vector2 SailingChart::At(float place) const { return m_eventPoints.at(size_t(place))->GetPoint(place - std::floor(place)); }

// The pictures look to the right.
void SailingChart::TurnBoat() {
    const EventPointCom& marker = *m_eventPoints[size_t(m_boatTarget)];
    float from = marker.GetPoint(0).x, to = marker.Place().x;
    Boat->SetLocalScale({to < from ? -1.0f : 1.0f, 1, 1});
}

void SailingChart::GoAhead() {
    if (animating || !Sailing().AdventureGoAheadConsume()) return;
    TutorialModel& lessons = TutorialModel::Inst();
    if (auto hint = &TutorialInfo::OpenSailingAdventureTutorialIndex; lessons.At(hint) == 4) lessons.SetAt(hint, 5);
    UpdateBoatTargetPos();
    Refresh();
    ScrollTo(At(m_boatTarget), 0.15f);
}

void SailingChart::UpdateBoatTargetPos() {
    size_t before = size_t(m_boatTarget);
    m_BoatStart = m_boatCurrent;
    m_boatAnimTimer.Reset();
    m_boatTarget = Target();
    bool isOver = IsFinish();
    if (size_t(m_boatTarget) != before || isOver) Arrive(before, isOver ? 0.5f : 0.4f);
    if (!isOver) ShowTips(m_eventPoints[size_t(m_boatTarget)].Get());
    else ShowTips(nullptr);
}

Routine SailingChart::Arrive(size_t marker, float seconds) {
    animating = true;
    PlayEffect("Sparks", m_eventPoints[marker]->Object());
    Mgr::audioMgr()->PlaySound("unlock", true, 1);
    co_await Seconds(seconds);
    animating = false;
    TurnBoat();
    m_eventPoints[marker]->ClickSelfButton();
    Refresh();
}

void SailingChart::Update() {
    if (m_boatCurrent == m_boatTarget) return;
    m_boatAnimTimer.Step(Clock::Delta());
    m_boatCurrent = m_boatAnimTimer.IsFinish() ? m_boatTarget : m_BoatStart + (m_boatTarget - m_BoatStart) * m_boatAnimTimer.CurrentTimePercent();
    Boat->Rect()->SetAnchoredPosition(At(m_boatCurrent));
}

void SailingChart::ScrollTo(Vector2 place, float seconds) {
    float room = MainAdventure->Content()->Rect()->Size().y - MainAdventure->Object()->Rect()->Size().y;
    if (room <= 0) return;
    float height = std::clamp(0.5f + (Point->Rect()->AnchoredPosition().y + place.y) / room, 0.0f, 1.0f);
    if (seconds > 0) Tweens::Scroll(MainAdventure.Get(), {0, height}, seconds);
    else MainAdventure->SetNormalized({0, height});
}

// In the last days the boat rests, and places may still wait far behind it.
void SailingChart::Look() {
    auto waits = std::ranges::find(m_eventPoints, SailingEventState::Ready, [](const Ref<EventPointCom>& marker) { return marker->State(); });
    bool isOver = !Sailing().IsOpened() && waits != m_eventPoints.end();
    ScrollTo(isOver ? (*waits)->Place() : At(m_boatTarget), 0);
}

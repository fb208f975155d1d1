#include "tutorial/TutorialScreen.h"

#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/render/WorldCamera.h"
#include "engine/text/RichText.h"
#include "engine/text/TextLayout.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/SafeArea.h"
#include "framework/ui/StillPicture.h"
#include "tutorial/MainPanelSpeedBtnEvent.h"
#include "tutorial/TutorialPanel.h"

FIELDS_OF(EventPermeate, Component)
FIELDS_OF(TutorialPanelCom, PanelView)

// ---------------------------------------------------------------- touches
void EventPermeate::SetTarget(GameObject* widget, std::function<bool(Vector2)> targetContains) {
    target_ = widget;
    targetContains_ = std::move(targetContains);
}

void EventPermeate::SetComplete() {
    target_.Clear();
    targetContains_ = nullptr;
    isOnTarget_ = false;
}

void EventPermeate::ReleaseTarget() {
    if (pressed_) Pointers::Release(*pressed_);
    pressed_.Clear();
}

// Whether the target is enabled. Disabled buttons open the shop or say what is missing, which must not happen in a tutorial.
bool EventPermeate::CanUse(GameObject& widget) {
    const Selectable* button = widget.Get<Selectable>();
    return !button || button->Interactable();
}

void EventPermeate::OnPointerDown(PointerEvent& e) {
    e.isOffTarget = !targetContains_ || !targetContains_(e.position);
    if (e.isOffTarget) return;
    isOnTarget_ = true;
    pressed_ = target_ && CanUse(*target_) ? target_.Get() : nullptr;
    if (pressed_) Pointers::Press(*pressed_, e);
    if (listener) listener->OnTargetPress();
}

void EventPermeate::OnPointerUp(PointerEvent& e) {
    if (pressed_ && !e.isOffTarget) Pointers::Release(*pressed_, e);
}

void EventPermeate::OnPointerClick(PointerEvent& e) {
    if (e.isOffTarget) {
        if (listener) listener->OnOtherTap();
        return;
    }
    Ref<GameObject> pressed = std::exchange(pressed_, nullptr);
    if (!std::exchange(isOnTarget_, false) || !targetContains_ || !targetContains_(e.position)) return;
    if (pressed) Pointers::Click(*pressed);
    if (listener) listener->OnTargetTap();
}

void EventPermeate::Tap() {
    if (listener) listener->OnTargetPress();
    if (target_ && CanUse(*target_)) Pointers::Tap(*target_);
    if (listener) listener->OnTargetTap();
}

// ---------------------------------------------------------------- panel
void TutorialPanelCom::Awake() {
    PanelView::Awake();
    if (auto* area = Mgr::uiMgr() ? Mgr::uiMgr()->GetUIRoot()->Get<CFramework::SafeArea>() : nullptr)
        for (GameObject* whole : {Shade->Object(), SkipBtn->Object(), BlackImg->Object()}) area->CheckSafeArea(whole);
    dark_ = Shade->Alpha();
    Shade->SetAlpha(0);
    Talk->SetActive(false);
    StopPointing();
    SpeedBtn->Object()->SetActive(false);
}

void TutorialPanelCom::Update() {
    if (panel) panel->Step();
}

// ---------------------------------------------------------------- text
void TutorialPanelCom::ShowTalk(bool isHigh, bool hasGuide) {
    Talk->SetPosition((isHigh ? TalkTopPos : TalkBottomPos)->Position());
    constexpr const char* Poses[] = {"alice", "alice_show", "alice_cheer"};
    ManIcon->SetSprite(Poses[page_++ % std::size(Poses)]);
    ManIcon->Object()->SetActive(hasGuide);
    CFramework::SetActiveFaded(*Talk, true);
}

void TutorialPanelCom::SayAtOnce(const std::string& text, bool isHigh, bool hasGuide) {
    typing_.Kill();
    ShowTalk(isHigh, hasGuide);
    NoticeTxt->SetText(text);
    NoticeTxt->SetVisibleLetters(-1);
    NextBtnImg->SetActive(true);
}

void TutorialPanelCom::Say(const std::string& text, bool isHigh, bool hasGuide) {
    constexpr float PerLetter = 0.02f;
    SayAtOnce(text, isHigh, hasGuide);
    NextBtnImg->SetActive(false);
    typing_ = Tweens::Type(NoticeTxt.Get(), PerLetter * float(RichText::Count(text))).SetEase(Ease::Linear).SetUnscaled();
    typing_.OnComplete({this, [this] { NextBtnImg->SetActive(true); }});
}

void TutorialPanelCom::HideTalk() {
    typing_.Kill();
    CFramework::SetActiveFaded(*Talk, false);
}

// ---------------------------------------------------------------- shade and hole
void TutorialPanelCom::Darken(Darkness darkness) {
    if (std::exchange(darkness_, darkness) == darkness) return;
    constexpr float Shares[] = {0, 0.2f, 1};
    if (Shade->Alpha() == 0) Shade->Close();
    fading_.Kill();
    fading_ = Tweens::Fade(Shade.Get(), dark_ * Shares[int(darkness)], 0.2f).SetUnscaled();
}

// On the dark screen, moves the hole from its last position to the next target. Without a last position it grows from a point, and without
// a next target it shrinks to a point.
void TutorialPanelCom::MoveHole(HoleShade::Hole from, float seconds) {
    from_ = from;
    holeShare_ = 0;
    passing_.Kill();
    passing_ = Tweens::Number(0, 1, seconds, {this, [this](float way) {
                                                  holeShare_ = way;
                                                  if (!isPointing_) Shade->SetHole(from_.Lerp({from_.middle}, way));
                                              }});
    passing_.SetEase(Ease::InOutSine).SetUnscaled();
}

void TutorialPanelCom::StopPointing() {
    CFramework::SetActiveFaded(*HandGo, false);
    if (std::exchange(isPointing_, false)) MoveHole(Shade->GetHole(), 0.2f);
}

void TutorialPanelCom::Point(GameObject& target, MovingHole::Shape shape, Hand hand, Vector2 size) {
    target_ = PositionOf(target);
    if (isPointing_) {
        hole_.Pass(Clock::RealDelta());
    } else {
        constexpr Vector2 Room{24, 24};
        isPointing_ = true;
        hand_ = hand;
        hole_.Open(target_.middle, shape, size == Vector2(0, 0) ? target_.size + Room : size);
        if (Shade->Alpha() > 0) {
            HoleShade::Hole last = Shade->GetHole();
            MoveHole(last.half.x > 0 ? last : HoleShade::Hole{target_.middle}, 0.3f);
            hole_.Arrive();
        }
        Darken(Darkness::Full);
    }
    hole_.MoveTo(target_.middle);
    ShowHole();
    PlaceHand(target);
}

// A round hole ends 16 units outside its target, but its radius is at least 76 and at most 150 units.
void TutorialPanelCom::ShowHole() {
    const Vector4& now = hole_.Current();
    float fit = std::clamp(std::max(target_.size.x, target_.size.y) / 2 + 16, 76.0f, 150.0f) / 200;
    if (hole_.GetShape() == MovingHole::Shape::Rectangle) Shade->SetRectangle({now.x, now.y, now.z - now.x, now.w - now.y});
    else Shade->SetRound({now.x, now.y}, now.z * fit);
    if (passing_.IsActive()) Shade->SetHole(from_.Lerp(Shade->GetHole(), holeShare_));
}

static constexpr float FingerTip = 9, Palm = 25;  // margins of the hand's sprite in units: above, and on each side

// Areas of the target's texts as they are drawn, because a line's box is higher than its letters.
std::vector<Rect> TutorialPanelCom::WordsOn(GameObject& target) const {
    constexpr float Letters = 0.7f;
    std::vector<Rect> words;
    for (Text* text : target.Rect() ? target.GetAllInChildren<Text>() : std::vector<Text*>()) {
        Rect box = RectOf(*text->Object());
        float height = text->GetLayout().Height() * Letters;
        if (!text->GetText().empty()) words.push_back({box.x, box.Center().y - height / 2, box.width, height});
    }
    return words;
}

// Puts the fingertip on the target where it covers none of its texts. The hand comes from below or, if the step wants it or there isn't
// enough space below, from above.
void TutorialPanelCom::PlaceHand(GameObject& target) {
    constexpr float Room = 130, Width = 76, Finger = 35, Reach = 30;
    CFramework::SetActiveFaded(*HandGo, hand_ != Hand::None && HasArrived());
    float half = std::min(target_.size.y / 2, 150.0f), lowest = -Canvas::ScreenUnits().y / 2;
    bool isBelow = hand_ != Hand::FromAbove && target_.middle.y - half - Room > lowest;
    // The hand is on one side of its finger; near the edge of the screen, it is mirrored to the other side.
    float side = isBelow ? 1.0f : -1.0f, aside = std::min(target_.size.x / 4, 30.0f);
    bool isFlipped = (target_.middle.x + aside * side) * side + Width > Canvas::ScreenUnits().x / 2;
    if (isFlipped) side = -side;
    float away = isBelow ? -1.0f : 1.0f, end = half - std::min(Reach, half);
    for (const Rect& words : WordsOn(target))
        if (std::abs(words.Center().x - target_.middle.x - aside * side) < words.width / 2 + Finger)
            end = std::max(end, (words.Center().y - target_.middle.y) * away + words.height / 2 - FingerTip);
    HandGo->SetPosition(Shade->Object()->ToWorld({target_.middle + Vector2(aside * side, end * away), 0}));
    HandGo->SetLocalAngles({0, 0, isBelow ? 0.0f : 180.0f});
    HandGo->SetLocalScale({isFlipped ? -1.0f : 1.0f, 1, 1});
}

void TutorialPanelCom::ShowBlack(bool isBlack, float seconds, Callback<void()> done) {
    Tweens::Fade(BlackInfo.Get(), 0, seconds).SetUnscaled();
    Tweens::Fade(BlackImg.Get(), isBlack ? 1.0f : 0.0f, seconds).SetUnscaled().OnComplete(std::move(done));
}

void TutorialPanelCom::SayOnBlack(const std::string& text) {
    BlackInfo->SetText(text);
    Tweens::Fade(BlackInfo.Get(), 1, 0.5f).SetUnscaled();
}

void TutorialPanelCom::SetTakesTouches(bool takes) { SkipBtn->Object()->SetActive(takes); }

// ---------------------------------------------------------------- positions
TutorialPanelCom::Place TutorialPanelCom::PositionOf(GameObject& target) const {
    constexpr Vector2 InTheWorld{130, 130};
    if (target.Rect()) {
        Rect rect = RectOf(target);
        return {rect.Center(), {rect.width, rect.height}};
    }
    const WorldCamera* camera = WorldCamera::Active();
    if (!camera) return {{0, 0}, InTheWorld};
    const BoxCollider* box = target.Get<BoxCollider>();  // the area that receives the target's taps
    auto seen = [&](Vector3 point) { return Vector2(Shade->Object()->ToLocal({camera->WorldToUi(point), Shade->Object()->Position().z})); };
    if (!box) return {seen(target.Position() + Vector3(0, 1.5f, 0)), InTheWorld};
    Vector2 middle = seen(target.ToWorld(box->Center())), half(0);
    for (int corner = 0; corner < 8; ++corner) {
        Vector3 side(corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
        half = glm::max(half, glm::abs(seen(target.ToWorld(box->Center() + box->Size() * side)) - middle));
    }
    return {middle, glm::clamp(half * 2.0f, Vector2(60), InTheWorld)};
}

Rect TutorialPanelCom::RectOf(GameObject& widget) const {
    auto corners = widget.Rect()->WorldCorners();
    Vector2 a(Shade->Object()->ToLocal(corners[0])), b(Shade->Object()->ToLocal(corners[2]));
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

bool TutorialPanelCom::IsInView(const Place& place, float coveredBelow) const {
    constexpr float Above = 240, Side = 60;
    Vector2 half = Canvas::ScreenUnits() / 2.0f;
    return std::abs(place.middle.x) < half.x - Side && place.middle.y < half.y - Above && place.middle.y > coveredBelow - half.y;
}

Vector2 TutorialPanelCom::PointedPixels() const {
    return Canvas::WorldToPixels(Vector2(Shade->Object()->ToWorld({isPointing_ ? target_.middle : Vector2(0, 0), 0})));
}

bool TutorialPanelCom::CoversTarget(GameObject* target) const {
    if (!isPointing_) return false;
    auto covers = [&](GameObject& widget, const Rect& what, Vector2 edge = {0, 0}) {
        if (!widget.ActiveInHierarchy()) return false;
        Rect over = RectOf(widget);
        Vector2 apart = glm::abs(over.Center() - what.Center()) + edge;
        return apart.x < (over.width + what.width) / 2 && apart.y < (over.height + what.height) / 2;
    };
    if (target)
        for (const Rect& words : WordsOn(*target))
            if (covers(*HandGo->Child(0), words, {Palm, FingerTip + 1})) return true;
    Vector2 seen = glm::min(target_.size, Vector2(120, 120)) * 0.7f;  // size of the target's middle part, which must stay visible
    Rect picture{target_.middle.x - seen.x / 2, target_.middle.y - seen.y / 2, seen.x, seen.y};
    return covers(*Bubble, picture) || covers(*ManIcon->Object(), picture);
}

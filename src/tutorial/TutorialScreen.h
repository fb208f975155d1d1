#pragma once
// What a tutorial shows over the game, and where its fingers go: a shade with a hole, the hand, and the guide with what she says. It
// lies over everything and takes all taps; those on what the hand points at are passed on to it.
#include <optional>

#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"
#include "tutorial/MainPanelSpeedBtnEvent.h"
#include "tutorial/MovingHole.h"

class TutorialPanel;

// Hears the fingers that the shade keeps from the game.
struct ITutorialFingers {
    virtual void OnTargetPress() = 0;
    virtual void OnTargetTap() = 0;
    virtual void OnOtherTap() = 0;

protected:
    ~ITutorialFingers() = default;
};

// Takes every finger. One on the target presses, releases and clicks it, whatever lies over it, as long as it can be used.
class EventPermeate : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
    REFLECTED
public:
    void SetTarget(GameObject* widget, std::function<bool(Vector2)> isOnIt);  // a place in the world has no widget
    void SetComplete();  // the next press goes nowhere; one that is under way still gets its release
    void LetGo();
    void Tap();  // the target gets one without a finger
    ITutorialFingers* listener = nullptr;
    void OnPointerDown(PointerEvent& e) override;
    void OnPointerUp(PointerEvent& e) override;
    void OnPointerClick(PointerEvent& e) override;

private:
    static bool CanUse(GameObject& widget);
    Ref<GameObject> target_, pressed_;
    std::function<bool(Vector2)> isOnIt_;
    bool isOnTarget_ = false;  // the finger that holds it
};

class TutorialPanelCom : public PanelView {
    REFLECTED
public:
    struct Place {
        Vector2 middle{0, 0}, size{0, 0};  // units from the middle of the screen
    };
    void Awake() override;
    void Update() override;  // steps the tutorial; a pause of the game and a change of world don't stop it

    Part<MainPanelSpeedBtnEvent> SpeedBtn{this, "SpeedBtn"};
    Part<EventPermeate> EvtPermeate{this, "SkipBtn"};

    // ---- what the guide says
    void Say(const std::string& text, bool isHigh, bool hasGuide);  // typed
    void SayAtOnce(const std::string& text, bool isHigh, bool hasGuide);
    bool IsTyping() const { return typing_.IsActive(); }
    void ShowWhole() { typing_.Complete(); }
    bool IsSpeaking() const { return Talk->ActiveSelf(); }
    void HideArrow() { NextBtnImg->SetActive(false); }
    void Hush();

    // ---- what is bright
    enum class Darkness { None, Some, Full };  // what the guide talks about is still seen
    void Darken(Darkness darkness);            // beside what is pointed at, if anything
    Darkness GetDarkness() const { return darkness_; }
    // Again in each frame. A rectangle fits the target, unless it has a size of its own.
    enum class Hand { None, FromBelow, FromAbove };  // there is always room from above
    void Point(GameObject& target, MovingHole::Shape shape, Hand hand, Vector2 size = {0, 0});
    void PointAway();  // the hole closes
    bool HasArrived() const { return isPointing_ && hole_.HasArrived() && !passing_.IsActive(); }  // at what is pointed at
    void ShowBlack(bool isBlack, float seconds, Callback<void()> done);
    void SayOnBlack(const std::string& text);
    void TakeFingers(bool takes);  // or the player uses the game

    Place PositionOf(GameObject& target) const;
    bool IsInView(const Place& place, float coveredBelow) const;
    const MovingHole& Hole() const { return hole_; }
    bool IsPointing() const { return isPointing_; }
    // For tools that play: where a finger goes on, in pixels; whether hand or text cover what is pointed at.
    Vector2 PointedPixels() const;
    bool CoversTarget(GameObject* target) const;

    TutorialPanel* panel = nullptr;

private:
    void ShowTalk(bool isHigh, bool hasGuide);
    void ShowHole();
    void PlaceHand(GameObject& target);
    std::vector<Rect> WordsOn(GameObject& target) const;
    void PassHoleOn(HoleShade::Hole from, float seconds);
    Rect RectOf(GameObject& widget) const;
    Part<HoleShade> Shade{this, "TutorialPanelBGImg"};
    Part<Image> SkipBtn{this, "SkipBtn"};
    Part<Image> BlackImg{this, "BlackImg"};
    Part<Text> NoticeTxt{this, "Root/Talk/Bubble/NoticeTxt"};
    Part<Text> BlackInfo{this, "BlackImg/InfoTxt"};
    Part<GameObject> Talk{this, "Root/Talk"};
    Part<GameObject> Bubble{this, "Root/Talk/Bubble"};
    Part<Image> ManIcon{this, "Root/Talk/Alice"};
    Part<GameObject> NextBtnImg{this, "Root/Talk/Bubble/Arrow"};
    Part<GameObject> HandGo{this, "Hand"};
    Part<GameObject> TalkTopPos{this, "Root/TalkUpperPos"};
    Part<GameObject> TalkBottomPos{this, "Root/TalkBottomPos"};
    MovingHole hole_;
    Place target_;
    HoleShade::Hole from_;  // where the hole comes from, and how far it has come
    float holeShare_ = 1;
    Tween typing_, fading_, passing_;
    Darkness darkness_ = Darkness::None;
    Hand hand_ = Hand::None;
    bool isPointing_ = false;
    float dark_ = 0;
    size_t page_ = 0;  // so many she has said before: with each she changes her pose
};

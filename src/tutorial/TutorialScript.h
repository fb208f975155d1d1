#pragma once
// A tutorial is a table of steps, written with the words below. Texts are keys, targets are names (see Targets.h).
//
//     Say("Tutorial4"),
//     Tap("Machine1", &OpenMachine1),
//     Do(0.2f, &ShowShip),
//     Follow("Ship1", Events::OnTutorialShipArrive).EndsRush(),
#include "core/Events.h"
#include "framework/AppStatic.h"
#include "tutorial/TutorialModel.h"

// The first tutorials. Each that has come since brings its name itself, and adds nothing here: .type = "Sledging".
enum class TutorialType { NewPlayer, OpenMarket, Market, OpenMap, Map, Order, Vip, Shop, Wharf, Collect, Conveyor, OpenRestaurant, Restaurant,
                          Town, Aquarium, LegoLand, NetFish };

struct TutorialName {
    TutorialName() = default;
    TutorialName(TutorialType type) : text(EnumName(type)) {}
    TutorialName(const char* name) : text(name) {}
    bool operator==(const TutorialName&) const = default;
    std::string_view text;  // is counted as it stands
};

struct TutorialStep {
    enum class Kind { Say, Show, Tap, Wait, Follow, Fade, Count };
    using Act = void (*)();
    using Test = bool (*)();

    Kind kind = Kind::Wait;
    const char* text = "";        // pages are parted by ";"
    const char* target = "";
    float seconds = 0;            // Wait: until it acts and ends. Say: until it ends by itself. Follow: the longest. Fade: how long
    Events event = Events::None;  // Wait and Follow end with it
    Act act = nullptr;            // Wait: at its end. Tap: after each tap, and after what the target does itself
    Test until = nullptr;         // Tap: it ends with the tap after which this holds. Wait: it ends also when this holds
    Act opening = nullptr, closing = nullptr;
    float lingers = 0;            // Say: after the last page
    Vector2 frame{0, 0};          // Tap: the size of a rectangular hole, in units; else it is round
    Vector3 beside{0, 0, 0};      // Follow: seen from the target
    bool isHigh = false, withoutGuide = false, isFree = false, endsRush = false, isOn = false, countsAsFinished = false;
    bool isBright = false, isRound = false, hasHand = false, withoutSpeedUp = false, isFromAbove = false;

    TutorialStep OnOpen(Act act) const { return With(&TutorialStep::opening, act); }  // Say: with its first word. Tap: once, when the hole has closed in
    TutorialStep OnClose(Act act) const { return With(&TutorialStep::closing, act); }
    TutorialStep Until(Test test) const { return With(&TutorialStep::until, test); }
    TutorialStep TextAbove() const { return With(&TutorialStep::isHigh, true); }     // the text stands above, the screen below stays bright
    TutorialStep KeepBright() const { return With(&TutorialStep::isBright, true); }  // Say: the screen stays bright, though the text stands below
    TutorialStep RectangularHole(float width, float height) const { return With(&TutorialStep::frame, Vector2(width, height)); }  // Tap: by a rectangular hole
    TutorialStep FromAbove() const { return With(&TutorialStep::isFromAbove, true); }  // Tap: what stands below it is read
    TutorialStep Round() const { return With(&TutorialStep::isRound, true); }      // Show: by a round hole
    TutorialStep WithHand() const { return With(&TutorialStep::hasHand, true); }   // Show: the hand points at it, too
    TutorialStep WithOffset(Vector3 way) const { return With(&TutorialStep::beside, way); }  // Follow: the view goes with this point beside the target
    TutorialStep WithoutSpeedUp() const { return With(&TutorialStep::withoutSpeedUp, true); }  // Follow: without the button that lets time rush
    TutorialStep WithoutGuide() const { return With(&TutorialStep::withoutGuide, true); }      // without the guide
    TutorialStep StayFor(float seconds) const { return With(&TutorialStep::lingers, seconds); }
    TutorialStep Free() const { return With(&TutorialStep::isFree, true); }                        // the player uses the game meanwhile
    TutorialStep EndsRush() const { return With(&TutorialStep::endsRush, true); }                  // time runs as always afterwards
    TutorialStep CountsAsFinished() const { return With(&TutorialStep::countsAsFinished, true); }  // with what it does the tutorial counts as over, also when it is broken off later
    TutorialStep WithTarget(const char* name) const { return With(&TutorialStep::target, name); }  // something that is seen meanwhile
    TutorialStep WithText(const char* key) const { return With(&TutorialStep::text, key); }

private:
    template <class T, class V>
    TutorialStep With(T TutorialStep::*field, V value) const {
        TutorialStep step = *this;
        step.*field = value;
        return step;
    }
};

struct TutorialScript {
    TutorialName type;
    TutorialModel::Flag flag = {};      // it is over; without a field of the record, this is stored by its name
    int order = 0;                      // among those that begin by themselves: the harbour's have 1 to 8
    GameType world = GameType::Normal;  // where it begins
    bool (*isDue)() = nullptr;          // it begins by itself; one without is begun by somebody
    bool (*isLate)() = nullptr;         // the player knows the thing already: unless it is due, it counts as over
    std::vector<TutorialStep> steps = {};
    bool leadsBack = false;            // its end brings the view back to where it was
    void (*onFinish)() = nullptr;      // as soon as the flag is set
    void (*afterwards)() = nullptr;    // once everybody has heard of its end
    void (*switchOff)() = nullptr;     // what its steps have switched on: always, also when it was broken off
};

namespace TutorialWords {
using Step = TutorialStep;
// The guide says it; a tap leads on.
inline Step Say(const char* text) { return {.kind = Step::Kind::Say, .text = text}; }
// The same about a part of the screen, which stays bright. Without a text there is only the hole.
inline Step Show(const char* target, const char* text = "") { return {.kind = Step::Kind::Show, .text = text, .target = target, .withoutGuide = true}; }
// The hand waits until the player has tapped the target.
inline Step Tap(const char* target, Step::Act act = nullptr, Step::Test until = nullptr) { return {.kind = Step::Kind::Tap, .target = target, .act = act, .until = until}; }
inline Step Do(float seconds, Step::Act act) { return {.kind = Step::Kind::Wait, .seconds = seconds, .act = act}; }
inline Step Rest(float seconds) { return Do(seconds, nullptr); }
inline Step Await(Events event, Step::Act act = nullptr) { return {.kind = Step::Kind::Wait, .event = event, .act = act}; }
// Acts with the event, and once more after these seconds.
inline Step AwaitOr(Events event, float seconds, Step::Act act) { return {.kind = Step::Kind::Wait, .seconds = seconds, .event = event, .act = act}; }
// The view goes with something in the world. What hasn't come by then may never come: a full till sells nothing, a full store sends nobody.
inline Step Follow(const char* target, Events event) { return {.kind = Step::Kind::Follow, .target = target, .seconds = 40, .event = event}; }
// The screen turns black and says something, or clears again.
inline Step Fade(bool toBlack, float seconds, const char* text = "") { return {.kind = Step::Kind::Fade, .text = text, .seconds = seconds, .isOn = toBlack}; }
// Counts how far players come.
inline Step Count(const char* event, int step) { return {.kind = Step::Kind::Count, .text = event, .seconds = float(step)}; }
}  // namespace TutorialWords

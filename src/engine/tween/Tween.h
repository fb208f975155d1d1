#pragma once
// Values that change over time: Tweens::Move(object, place, 0.3f).SetEase(Ease::OutBack).OnComplete({this, &X::Arrived}).
// A tween starts by itself, begins at the value that its target then has, and ends with its target. A duration of 0 is
// done at once. Kill leaves things as they are and tells nobody; Complete applies the end values and does.
#include <vector>

#include "engine/Math.h"
#include "engine/time/Callback.h"
#include "engine/tween/Ease.h"

class Bar;
class CanvasGroup;
class GameObject;
class Graphic;
class Image;
class ScrollView;
class Slider;
class Text;
class WorldSprite;
class WorldText;

enum class Loop : unsigned char { Restart, Yoyo, Incremental };

class Tween {
public:
    Tween() = default;

    // ---- settings, in the same statement that makes it
    Tween& SetEase(Ease ease, float overshoot = 1.70158f);
    Tween& SetCurve(Curve curve);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int count, Loop kind = Loop::Restart);  // -1: endless
    Tween& SetRelative();        // the end value counts from the start value
    Tween& SetFrom();            // begins at the given value, at once, and ends at the present one; after SetRelative
    Tween& SetUnscaled(bool on = true);
    Tween& OnStart(Callback<void()> callback);     // after the delay
    Tween& OnStep(Callback<void()> callback);      // each time its value changes
    Tween& OnLoop(Callback<void()> callback);      // at the end of each round
    Tween& OnComplete(Callback<void()> callback);

    // ---- control
    void Kill();
    void Complete();
    void Pause();
    void Resume();          // in the direction in which it went
    void PlayForwards();
    void PlayBackwards();   // back to the start, then it rests
    void Restart();
    void Rewind();          // to the start, and pause
    void GoTo(float seconds);
    void Keep();            // stays usable after its end, until it is killed or its target goes

    bool IsActive() const;  // not killed, not over
    bool IsPlaying() const;
    float Elapsed() const;
    float Duration() const;  // of one round
    friend bool operator==(const Tween&, const Tween&) = default;

private:
    friend struct TweenSystem;
    friend class Sequence;
    explicit Tween(unsigned index, unsigned stamp) : index_(index), stamp_(stamp) {}
    unsigned index_ = 0, stamp_ = 0;
};

// Several tweens as one: one after the other, at the same time, or at given times. It ends with the last target of its
// tweens; one of callbacks alone ends with the last of their owners.
class Sequence : public Tween {
public:
    Sequence();
    Sequence& Append(Tween tween);
    Sequence& Join(Tween tween);  // begins with the one appended last
    Sequence& Insert(float at, Tween tween);
    Sequence& AppendPause(float seconds);
    Sequence& AppendCallback(Callback<void()> callback);
    Sequence& InsertCallback(float at, Callback<void()> callback);
};

namespace Tweens {
enum Axis : unsigned char { X = 1, Y = 2, Z = 4, All = 7 };
enum class Turn : unsigned char { Shortest, Beyond360, Relative };

Tween Move(GameObject* object, Vector3 to, float seconds, Axis axes = All);       // in the world
Tween LocalMove(GameObject* object, Vector3 to, float seconds, Axis axes = All);
Tween AnchorMove(GameObject* object, Vector2 to, float seconds, Axis axes = All);
Tween Size(GameObject* object, Vector2 to, float seconds);
Tween Scale(GameObject* object, Vector3 to, float seconds);
inline Tween Scale(GameObject* object, float to, float seconds) { return Scale(object, Vector3(to), seconds); }
// Shrinks it to nothing in place of whatever else moved it, then destroys it, unless OnComplete says what becomes of it.
Tween ShrinkAway(GameObject* object, float seconds);
Tween Rotate(GameObject* object, Vector3 degrees, float seconds, Turn turn = Turn::Shortest);
Tween LocalRotate(GameObject* object, Vector3 degrees, float seconds, Turn turn = Turn::Shortest);
Tween LookAt(GameObject* object, Vector3 point, float seconds);
Tween ColorTo(Graphic* graphic, Color to, float seconds);
Tween Fade(Graphic* graphic, float alpha, float seconds);
Tween Fade(CanvasGroup* group, float alpha, float seconds);
Tween ColorTo(WorldSprite* sprite, Color to, float seconds);
Tween Fade(WorldSprite* sprite, float alpha, float seconds);
Tween Fade(WorldText* text, float alpha, float seconds);
Tween Fill(Image* image, float amount, float seconds);
Tween Value(Bar* bar, float value, float seconds);
Tween Value(Slider* slider, float value, float seconds);
Tween Scroll(ScrollView* view, Vector2 normalized, float seconds);
Tween Type(Text* text, float seconds);  // shows it letter by letter
// Any number; it belongs to the callback's owner.
Tween Number(float from, float to, float seconds, Callback<void(float)> set);
// A leap of this height on the way; several ones share the way.
Tween Jump(GameObject* object, Vector3 to, float height, int jumps, float seconds);
// Shakes the value and brings it back: elasticity 0 swings to one side only.
enum class Punched : unsigned char { Position, Angles, Scale };
Tween Punch(GameObject* object, Punched what, Vector3 by, float seconds, int vibrato = 10, float elasticity = 1);
struct PathOptions {
    bool curved = true;     // Catmull-Rom through the points, else straight
    bool closed = false;
    bool orientToPath = false;     // looks ahead
    bool local = false;
};
Tween Path(GameObject* object, std::vector<Vector3> points, float seconds, PathOptions way = {});

// An object's tweens are also those of its components, and the sequences that any of them is part of. Killing takes the
// object's parts out of a sequence, and the sequence with the last of them.
void KillAll(const GameObject* target, bool alsoBelow = false);
void CompleteAll(const GameObject* target);
bool IsTweening(const GameObject* target);
int Count();
void Step();
}  // namespace Tweens

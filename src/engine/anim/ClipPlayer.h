#pragma once
// Plays a model's clips: by name, queued, cross-faded, each at its own speed. Lengths and events exist without a display,
// for the game pays money when a clip ends; poses are only reckoned for models that are drawn.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class ClipEnd;
class Model;

// A file of clips: turns, moves and sizes of named parts over time, with named events.
struct ClipFile {
    struct Key {
        float time;
        Vector3 value;
    };
    struct Track {
        std::string part;  // "." is the whole model
        enum class Kind : uint8_t { Turn, Move, Scale } kind;
        std::vector<Key> keys;
        Vector3 At(float time, float length, bool loops) const;
    };
    struct Event {
        float time;
        std::string name;
    };
    struct Clip {
        std::string name;
        float length = 1;
        bool loops = false;
        std::vector<Track> tracks;
        std::vector<Event> events;  // in order
    };
    std::vector<Clip> clips;
    std::vector<std::string> uses;  // other files whose clips belong here too

    const Clip* Find(std::string_view name) const;
    // Throws std::runtime_error "line: what is wrong".
    static ClipFile Parse(std::string_view text);
    // By model name; shared, and empty with one log line when it is broken.
    static std::shared_ptr<const ClipFile> Load(const std::string& name);
};

// A component of the same object that wants the events of its clips.
struct IClipEvents {
    virtual void OnClipEvent(const std::string& event) = 0;
protected:
    ~IClipEvents() = default;
};

class ClipPlayer : public Component {
    REFLECTED
public:
    // False, and a log line, when there is no such clip.
    bool Play(const std::string& clip, float speed = 1, float fade = 0);
    // bool done = co_await player->PlayToEnd("pick"): false when there is none, or another one took its place. A loop ends
    // with its first round.
    ClipEnd PlayToEnd(const std::string& clip, float speed = 1, float fade = 0);
    void Queue(const std::string& clip, float speed = 1);  // after the present one; a loop ends with its round
    void Stop();
    bool IsPlaying() const { return now_.clip && !now_.over; }
    bool IsPlaying(std::string_view clip) const { return IsPlaying() && now_.clip->name == clip; }
    std::string Current() const { return now_.clip ? now_.clip->name : ""; }  // also one that is over: its last pose stays
    float Length(std::string_view clip) const;  // seconds; 0 when there is none
    bool Has(std::string_view clip) const;
    float NormalizedTime() const;               // 1 is one round
    void SetNormalizedTime(float time);         // a clip that is over stays so at 1, and tells nobody again
    float Speed() const { return now_.speed; }
    void SetSpeed(float speed) { now_.speed = speed; }
    Signal<const std::string&>& OnEvent() { return onEvent_; }
    Signal<const std::string&>& OnEnd() { return onEnd_; }  // of a clip that doesn't loop, or of a loop left for a queued clip

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    static void Step();                     // all players; part of the frame
    // Puts the parts where the clips want them now: all of them, or only those that are objects, for a model that nobody sees.
    enum class Pose : uint8_t { Whole, Objects };
    static void PoseModel(Model& model, Pose pose = Pose::Whole);

private:
    friend class ClipEnd;
    struct Playing {
        const ClipFile::Clip* clip = nullptr;
        float time = 0, speed = 1;
        bool over = false;
        float weight = 1;  // of the pose from which a fade began
    };
    void Load() const;
    void Advance(float delta);
    float FadedIn() const { return fade_ > 0 ? faded_ / fade_ : 1; }
    bool Fire(float from, float to);  // false when an event began something else
    void Notify(const std::string& event);
    const ClipFile::Clip* Find(std::string_view name) const;
    std::string clips_;   // file; the model's own when empty
    std::string play_;    // begins with this one
    float speed_ = 1;
    bool unscaled_ = false;
    mutable std::vector<std::shared_ptr<const ClipFile>> files_;
    mutable bool loaded_ = false;
    Playing now_;
    std::vector<Playing> before_;  // what the fade leads away from: several, when it began within another one
    float fade_ = 0, faded_ = 0;
    std::vector<std::pair<std::string, float>> queue_;
    Signal<const std::string&> onEvent_, onEnd_;
    int listIndex_ = -1;
    uint32_t begun_ = 0;  // how often something was played or stopped
    uint32_t posed_ = 0;
    uint32_t ended_ = 0;  // the last one of them that came to its end, or to that of a round
};

class ClipEnd {
public:
    ClipEnd(ClipPlayer& player, bool plays) : player_(&player), id_(player.Identity()), clip_(plays ? player.begun_ : 0) {}
    bool await_ready() const { return !Tracked::IsAlive(id_) || player_->begun_ != clip_ || player_->ended_ == clip_; }
    void await_suspend(Routines::Handle waiter) {
        Routines::ResumeIf(waiter.promise(), [](void* end) { return static_cast<ClipEnd*>(end)->await_ready(); }, this);
    }
    bool await_resume() const { return clip_ != 0 && Tracked::IsAlive(id_) && player_->ended_ == clip_; }

private:
    ClipPlayer* player_;
    Tracked::Id id_;
    uint32_t clip_;
};

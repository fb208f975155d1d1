#pragma once
// Records how objects and everything below them move, rotate and change their size, together with named events, and plays that back on them.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

struct RecordFrame {
    float sec = 0;  // real seconds since the object's recording began
    Vector3 pos{0, 0, 0};
    Quaternion rot{1, 0, 0, 0};
    Vector3 scale{1, 1, 1};
};

// The recording of one object.
class RecordStateList : public Tracked {
public:
    explicit RecordStateList(GameObject* g) : go(g) {}
    void Start();
    void Record();
    void Stop();
    void Play(Callback<void()> playEndCb, float spd);
    void SetSpeed(float spd) { playSpd = Math::Clamp01(spd); }
    void Reset();
    void Dispose();
    bool IsGone() const { return !go; }

private:
    void PlayPreframe();
    bool RefreshFrame(float t);  // returns true at the end of the recording
    void End();
    RecordFrame Now() const;
    static void Apply(GameObject& object, const RecordFrame& f);
    std::vector<RecordFrame> frames;
    bool isDispose = false, stoped = false;
    Ref<GameObject> go;
    float startRecordTime = 0, played = 0, playSpd = 1;
    Callback<void()> endCb;
    RecordFrame lastFrame;
};

class Recorder : public Tracked {
public:
    explicit Recorder(GameObject* go) : root(go) { Clear(); }
    static bool isRecording();
    static void Record(const std::vector<GameObject*>& objs);
    static void AddEvent(const std::string& evt);  // recorded with the next frame; replaces an event that isn't recorded yet
    static void StopRecord();
    static void SetSpd(float spd);
    static void ReplayRecord(float spd, Callback<void()> cb);  // triggers RecordEvent with the name of each event that it passes
    static void ClearAllRecords();
    static void StaticDispose();  // removes the recorders of Record(), and all events

    // The following functions are for a single recorder.
    void Clear();
    void StartRecord();
    void Play(float spd, Callback<void()> cb);
    void Stop();
    void SetSpeed(float spd);  // 1 is the recorded speed; limited to 0 to 1
    void Dispose();            // also ends a playback, without calling its callback

private:
    void SwitchOn();
    void Ended();
    static void AllEnded();
    std::vector<std::unique_ptr<RecordStateList>> records;
    Ref<GameObject> root;
    std::vector<Ref<Component>> switchedOff;
    size_t ended = 0;
    Callback<void()> endCb;
};

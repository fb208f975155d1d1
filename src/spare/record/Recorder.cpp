#include "spare/record/Recorder.h"

#include "core/EvtDispatcher.h"
#include "core/OrrinExtension.h"
#include "core/SupportBehavior.h"
#include "engine/Context.h"
#include "engine/physics/Collider.h"
#include "engine/render/Model.h"
#include "engine/render/WorldPictures.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

namespace {
struct State {
    bool isRecording = false;
    std::vector<std::unique_ptr<Recorder>> allRecords;
    std::vector<std::pair<float, std::string>> allEvents;  // in the order in which they were recorded
    size_t playedEvents = 0;
    std::string lastEventStr;
    size_t ended = 0;
    Callback<void()> endCb;
};
State& Get() { return Context::Of<State>(); }

// Whether a component may move or steer its object. The classes in this list don't.
bool IsBehaviour(const Component& c) {
    for (const ComponentType* looks : {&Model::StaticType(), &GroundShade::StaticType(), &WorldSprite::StaticType(), &WorldText::StaticType(),
                                       &Particles::StaticType(), &WorldCamera::StaticType(), &Canvas::StaticType(), &Graphic::StaticType(),
                                       &Collider::StaticType()})
        if (c.Type().Is(*looks)) return false;
    return true;
}

// Triggers all events before `t` that haven't been triggered yet. One step of a playback may contain several.
void FirePassedEvents(float t) {
    State& s = Get();
    while (s.playedEvents < s.allEvents.size() && s.allEvents[s.playedEvents].first < t) {
        std::string event = s.allEvents[s.playedEvents++].second;
        EvtDispatcher::Trigger(Events::RecordEvent, {event});
    }
}
}  // namespace

// ---------------------------------------------------------------- one object
RecordFrame RecordStateList::Now() const { return {float(Clock::RealNow()) - startRecordTime, go->LocalPosition(), go->LocalRotation(), go->LocalScale()}; }
void RecordStateList::Apply(GameObject& object, const RecordFrame& f) {
    object.SetLocalPosition(f.pos);
    object.SetLocalRotation(f.rot);
    object.SetLocalScale(f.scale);
}

void RecordStateList::Start() {
    startRecordTime = float(Clock::RealNow());
    lastFrame = Now();
    Record();
    SupportBehavior::AddLateUpdateAction({this, &RecordStateList::Record});
}

void RecordStateList::Record() {
    if (!go) {
        Stop();
        isDispose = true;
        return;
    }
    RecordFrame now = Now();
    if (!frames.empty() && frames.back().sec == now.sec) return;
    frames.push_back(now);
    if (std::string& event = Get().lastEventStr; !event.empty()) Get().allEvents.emplace_back(now.sec, std::exchange(event, ""));
}

void RecordStateList::Stop() {
    if (go) lastFrame = Now();
    stoped = true;
    SupportBehavior::RemoveLateUpdateAction({this, &RecordStateList::Record});
}

void RecordStateList::Play(Callback<void()> playEndCb, float spd) {
    if (!stoped) Stop();
    endCb = std::move(playEndCb);
    playSpd = spd;
    played = 0;
    SupportBehavior::AddFixedUpdateAction({this, &RecordStateList::PlayPreframe});
    PlayPreframe();
}

void RecordStateList::End() {
    SupportBehavior::RemoveFixedUpdateAction({this, &RecordStateList::PlayPreframe});
    Callback<void()> done = std::exchange(endCb, nullptr);
    done();
}

void RecordStateList::PlayPreframe() {
    if (isDispose || !go) return End();
    played += playSpd * Clock::Delta();
    try {
        Ref<RecordStateList> self = this;
        bool isOver = RefreshFrame(played);
        FirePassedEvents(played);  // may destroy this object, because a listener may clear the recording
        if (isOver && self) End();
    } catch (const std::exception& e) {
        SupportBehavior::RemoveFixedUpdateAction({this, &RecordStateList::PlayPreframe});
        Log::Error("!Error!{}", e.what());
    }
}

bool RecordStateList::RefreshFrame(float t) {
    if (frames.empty()) {
        Apply(*go, lastFrame);
        return false;
    }
    auto next = std::upper_bound(frames.begin(), frames.end(), t, [](float time, const RecordFrame& f) { return time < f.sec; });
    if (next == frames.end()) {
        Apply(*go, lastFrame);
        return true;
    }
    if (next == frames.begin() || std::prev(next)->sec == t) {
        Apply(*go, next == frames.begin() ? *next : *std::prev(next));
        return false;
    }
    const RecordFrame &a = *std::prev(next), &b = *next;
    float u = (t - a.sec) / (b.sec - a.sec);
    Quaternion to = glm::dot(a.rot, b.rot) < 0 ? -b.rot : b.rot;
    Apply(*go, {t, glm::mix(a.pos, b.pos, u), glm::normalize(a.rot * (1 - u) + to * u), glm::mix(a.scale, b.scale, u)});
    return false;
}

void RecordStateList::Reset() {
    if (go) lastFrame = Now();
}

void RecordStateList::Dispose() {
    SupportBehavior::RemoveFixedUpdateAction({this, &RecordStateList::PlayPreframe});
    SupportBehavior::RemoveLateUpdateAction({this, &RecordStateList::Record});
    frames.clear();
    isDispose = true;
}

// ---------------------------------------------------------------- recorders
void Recorder::Clear() {
    records.clear();
    if (root) OrrinExtension::IterateGameObject(root, [this](GameObject* o) { records.push_back(std::make_unique<RecordStateList>(o)); });
}
void Recorder::StartRecord() {
    Clear();
    for (auto& list : records) list->Start();
}

void Recorder::Play(float spd, Callback<void()> cb) {
    std::erase_if(records, [](const auto& list) { return list->IsGone(); });
    ended = 0;
    endCb = std::move(cb);
    // During the playback, switch off the root's own components that may move it.
    SwitchOn();  // first switches on what an earlier playback has switched off
    if (root)
        for (Component* c : root->Components())
            if (c->Enabled() && IsBehaviour(*c)) {
                switchedOff.push_back(c);
                c->SetEnabled(false);
            }
    for (size_t i = 0, count = records.size(); i < count && i < records.size(); ++i) records[i]->Play({this, &Recorder::Ended}, spd);
}

void Recorder::Ended() {
    if (++ended != records.size()) return;
    SwitchOn();
    for (auto& list : records) list->Reset();
    endCb();
}
void Recorder::SwitchOn() {
    for (auto& c : std::exchange(switchedOff, {}))
        if (c) c->SetEnabled(true);
}

void Recorder::Stop() {
    for (auto& list : records) list->Stop();
}
void Recorder::SetSpeed(float spd) {
    for (auto& list : records) list->SetSpeed(spd);
}
void Recorder::Dispose() {
    for (auto& list : records) list->Dispose();
    records.clear();
    root.Clear();
    SwitchOn();
}

bool Recorder::isRecording() { return Get().isRecording; }

void Recorder::Record(const std::vector<GameObject*>& objs) {
    ClearAllRecords();
    Get().isRecording = true;
    for (GameObject* o : objs) {
        Get().allRecords.push_back(std::make_unique<Recorder>(o));
        Get().allRecords.back()->StartRecord();
    }
}
void Recorder::AddEvent(const std::string& evt) { Get().lastEventStr = evt; }
void Recorder::StopRecord() {
    Get().isRecording = false;
    for (auto& r : Get().allRecords) r->Stop();
}
void Recorder::SetSpd(float spd) {
    for (auto& r : Get().allRecords) r->SetSpeed(spd);
}

void Recorder::ReplayRecord(float spd, Callback<void()> cb) {
    State& s = Get();
    s.isRecording = false;
    s.lastEventStr.clear();
    s.playedEvents = 0;
    s.ended = 0;
    s.endCb = std::move(cb);
    for (size_t i = 0; i < s.allRecords.size(); ++i) s.allRecords[i]->Play(spd, {NoOwner, &Recorder::AllEnded});
}
void Recorder::AllEnded() {
    State& s = Get();
    if (++s.ended == s.allRecords.size()) s.endCb();
}

void Recorder::ClearAllRecords() {
    Get().isRecording = false;
    for (auto& r : Get().allRecords) r->Dispose();
    StaticDispose();
}
void Recorder::StaticDispose() {
    State& s = Get();
    s.allRecords.clear();
    s.allEvents.clear();
    s.playedEvents = 0;
    s.lastEventStr.clear();
}

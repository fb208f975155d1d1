#pragma once
// The missions of an event world. The world owns them and gives their list; this finds them and hands each what the player has done.
//
//     using AquariumMissions = EventMissionSystem<AquariumMissionModel, MissionLine, MissionTarget>;
//     AquariumMissions::Inst().UpdateMissionByTargetType(MissionTarget::UseDice, 1);
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/numbers/BigInteger.h"

enum class MissionState { NotReady, Ready, Finish };  // under way; its reward waits; taken

// What the registry asks of a mission. UpdateType is the line or the period it belongs to, TargetType what it counts.
template <class UpdateType, class TargetType>
struct IEventMission : Tracked {
    virtual int GetId() const = 0;
    virtual UpdateType GetMissionUpdateType() const = 0;
    virtual TargetType GetMissionTargetType() const = 0;
    virtual void UpdateMission() {}  // its period may have begun anew
    virtual void UpdateMission(const BigInteger& value) = 0;
    virtual void UpdateMission(const BigInteger& value, int /*extraInfo*/) { UpdateMission(value); }  // extraInfo: which machine, for example
};

// A mission as rows show it.
struct IMissionItem {
    virtual int GetId() const = 0;
    virtual std::string GetProgressStr() const = 0;
    virtual std::string GetTittleStr() const = 0;
    virtual std::string GetTargetStr() const = 0;
    virtual std::string GetRewardStr() const = 0;
    virtual void OnFinishMission(bool directRefreshValue) = 0;  // its reward is taken
    virtual MissionState GetMissionState() const = 0;
    virtual std::string GetBg() const = 0;
    virtual bool ShowSpecialItem() const = 0;

    static int SortOrder(MissionState state);     // what can be claimed comes first, what was claimed last
    static std::string KindOf(bool isChallenge);  // daily, or a challenge, in its colour
    static std::string PlateOf(bool isChallenge);

protected:
    ~IMissionItem() = default;
};

template <class T, class UpdateType, class TargetType>
class EventMissionSystem {
public:
    using Missions = std::vector<std::shared_ptr<T>>;
    static EventMissionSystem& Inst() { return Context::Of<EventMissionSystem>(); }

    void Initial(Missions missions) {
        missions_ = std::move(missions);
        inited_ = true;
    }
    void Dispose() {
        missions_.clear();
        inited_ = false;
    }
    bool Inited() const { return inited_; }

    const Missions& GetAllMissions() const { return missions_; }  // none before there is a world
    T* GetMissionById(int id) const {
        auto found = Find([id](const T& mission) { return mission.GetId() == id; });
        return found.empty() ? nullptr : found.front().get();
    }
    Missions GetMissionByUpdateType(UpdateType type) const {
        return Find([type](const T& mission) { return mission.GetMissionUpdateType() == type; });
    }
    Missions GetMissionByTargetType(TargetType type) const {
        return Find([type](const T& mission) { return mission.GetMissionTargetType() == type; });
    }
    void Sort() {  // by the missions' own CompareTo
        if (!inited_) Log::Error("MissionSystem not be initialized");
        std::stable_sort(missions_.begin(), missions_.end(), [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    }

    void UpdateMissionByTargetType(TargetType type, const BigInteger& value) {
        Notify(GetMissionByTargetType(type), [&](Mission& mission) { mission.UpdateMission(value); });
    }
    void UpdateMissionByTargetType(TargetType type, const BigInteger& value, int extraInfo) {
        Notify(GetMissionByTargetType(type), [&](Mission& mission) { mission.UpdateMission(value, extraInfo); });
    }
    void UpdateMissionByUpdateType(UpdateType type) {
        Notify(GetMissionByUpdateType(type), [](Mission& mission) { mission.UpdateMission(); });
    }

private:
    using Mission = IEventMission<UpdateType, TargetType>;
    template <class Test>
    Missions Find(Test&& test) const {
        if (!inited_) Log::Error("MissionSystem not be initialized");
        Missions found;
        std::copy_if(missions_.begin(), missions_.end(), std::back_inserter(found), [&](const auto& mission) { return test(*mission); });
        return found;
    }
    template <class Step>
    static void Notify(const Missions& missions, Step&& step) {
        for (const auto& mission : missions) step(*mission);
        if (!missions.empty()) EvtDispatcher::Trigger(Events::UpdateMission);
    }
    Missions missions_;
    bool inited_ = false;
};

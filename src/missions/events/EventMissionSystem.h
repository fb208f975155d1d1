#pragma once
// The missions of a timed event. The event creates them and passes their list to Initial(). This class finds missions and notifies them of
// what the player has done.
//
//     using AquariumMissions = EventMissionSystem<AquariumMissionModel, MissionUpdateType, MissionTargetType>;
//     AquariumMissions::Inst().UpdateMissionByTargetType(MissionTargetType::UseDice, 1);
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/numbers/BigInteger.h"

enum class MissionState { NotReady, Ready, Finish };  // in progress; finished, but not claimed; claimed

// The functions of a mission that EventMissionSystem calls. UpdateType is the group to which the mission belongs, such as Daily or LINE_1.
// TargetType is what the mission counts, such as UseDice.
template <class UpdateType, class TargetType>
struct IEventMission : Tracked {
    virtual int GetId() const = 0;
    virtual UpdateType GetMissionUpdateType() const = 0;
    virtual TargetType GetMissionTargetType() const = 0;
    virtual void UpdateMission() {}  // daily missions override it to start again on a new day
    virtual void UpdateMission(const BigInteger& value) = 0;
    // extraInfo: what the value is about, such as the id of a building.
    virtual void UpdateMission(const BigInteger& value, int /*extraInfo*/) { UpdateMission(value); }
};

// A mission as a list shows it.
struct IMissionItem {
    virtual int GetId() const = 0;
    virtual std::string GetProgressStr() const = 0;
    virtual std::string GetTittleStr() const = 0;
    virtual std::string GetTargetStr() const = 0;
    virtual std::string GetRewardStr() const = 0;
    virtual void OnFinishMission(bool directRefreshValue) = 0;  // claims the reward
    virtual MissionState GetMissionState() const = 0;
    virtual std::string GetBg() const = 0;
    virtual bool ShowSpecialItem() const = 0;

    static int SortOrder(MissionState state);     // claimable missions first, claimed ones last
    static std::string KindOf(bool isChallenge);  // the coloured label of a daily mission or a challenge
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

    const Missions& GetAllMissions() const { return missions_; }  // empty before Initial()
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
    void Sort() {  // uses the missions' CompareTo()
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

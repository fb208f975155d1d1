#pragma once
// The sailing adventure as an event of five days: it opens and ends it, counts what the player does in the harbour towards its missions,
// pays what his managers earn each minute, and moves the boat. The panels ask it; the rules stand in SailingAdventureModel.
#include "core/TimeCounter.h"
#include "events/sailing/SailingAdventureModel.h"
#include "missions/events/EventWindow.h"

class SailingAdventureSystem : public BaseEventsModel {
public:
    using Missions = EventMissionSystem<SailingMissionModel, SailingMissionModel::MissionUpdateType, SailingMissionModel::MissionTargetType>;
    static SailingAdventureSystem& Inst();
    SailingAdventureSystem();

    // ---- its days. While it isn't open nothing is earned, counted or moved. Places and ship can be asked for once there is a player.
    void Initial() override;
    bool IsInited() const { return bool(m_model); }
    SailingAdventureModel& Model() const { return *m_model; }  // for tools, which let days pass in no time
    EventSystemState GetEventSystemState() override;  // None before there is a player
    bool EventCheck();              // it's open; if not, debug mode says why
    bool CanEnterEvent() override;  // also in the days when only its prizes are left
    bool GetCanEnterOtherAdventure() const { return IsInited() && m_model->CanEnterOtherAdventure(); }
    int GetPriority() override;
    int EventRewardDays() const override { return 3; }
    int EventLastTime() const { return EventDurationDays(); }
    void OpenEvent() override;
    bool HasEarned() const;              // missions that are done, or points for another step
    void Finish();                       // the days are over: all of that still moves the boat
    std::vector<PropInfo> TakePrizes();  // a turn at each place that he has reached: a drawn prize, or the first choice, which costs nothing
    void ResetForNextEvent() override;
    void ResetEvent();         // begins anew at once
    static void ShowSample();  // opens it for tools that look at its panels

    // ---- points and the boat
    int GetEventPoints() const { return IsInited() ? m_model->GetEventPoints() : 0; }
    void SetEventPoints(int value, bool directRefreshValue);
    int GetSailingPointUsed() const;
    void SetSailingPointUsed(int value);
    bool AdventureCanGoAhead();
    bool AdventureGoAheadConsume();                              // one step; false when none was taken
    int CurrentTargetEvent() const { return m_currentTargetEvent; }  // the place that it heads for; one more than there are when it has passed them all
    bool IsAdventureFinish() const { return isAdventureFinish_; }

    // ---- the ship and who sails
    int Lv() const { return IsInited() ? m_model->GetLv() : 1; }
    void SetSailingLv(int value);
    int Capacity() const { return m_model->DailyManagerMaxReward(); }  // points that managers bring a day
    int NextCapacity() const { return m_model->NextDailyManagerMaxReward(); }
    std::vector<ManagerModel*> AvailableManagers() const;  // all who work in the harbour, and who joined at sea
    std::vector<ManagerModel*> GetManagerList();  // a place that is free holds none
    void SetSailingManagers(const std::vector<ManagerModel*>& managers);
    void SetSailingManagers(const std::vector<int>& ids);
    int GetEventPointRewardByManager(const ManagerModel& manager) const { return SailingAdventureModel::GetEventPointRewardByManager(manager); }
    int GetPerMinRewardPoint() { return EventCheck() ? m_model->GetPerMinRewardPoint() : 0; }
    int GetTodayManagerRewardPoint() { return EventCheck() ? m_model->GetCurrentManagerReward() : 0; }
    bool IsManagerRewardMax() { return EventCheck() && m_model->ManagerRewardFull(); }
    bool IsLastDay();  // nobody sails tomorrow
    TimeCounter PerMinRewardCounter{60, 0};

    // ---- places
    const std::vector<std::unique_ptr<SailingEventModel>>& GetAllSailingEventModels() const { return m_model->GetAllEvents(); }
    SailingEventModel* GetSailingEventModel(int id) const;  // none when the route has no such place
    bool IsAllEventFinish() const { return IsInited() && m_model->IsAllEventFinish(); }
    bool IsHaveEventReady() const { return IsInited() && m_model->IsHaveEventReady(); }

    // ---- missions
    static Missions& MissionSystem() { return Missions::Inst(); }
    std::vector<SailingMissionModel*> GetAllSailingMissionModels(bool sort);
    SailingMissionModel* GetSailingMissionModel(int id);
    bool HaveGetRewardMission() const { return IsInited() && m_model->HaveGetRewardMission(); }
    void Count(SailingMissionModel::MissionTargetType target, const BigInteger& value);

protected:
    std::string& StoredEnd() override { return SailingAdventureModel::Info().eventEndTime; }
    TutorialFlag EntranceTutorial() const override;
    int EventDurationDays() const override { return 5; }
    void OnOpen() override;

private:
    void Listen();
    void Update();
    void CheckDay();
    bool HasBegun() { return IsInited() && EventEndTime() != DateTime(); }  // also when its days are over
    bool CanAdvance() const;
    void Advance();
    void CountHarbour();  // the second one, for who is past the first
    void PerMinReward();
    void UpdateCurrentTargetEvent();
    static void NotInitiedLog();
    std::unique_ptr<SailingAdventureModel> m_model;
    const void* tables_ = nullptr;  // for which it was made
    int m_currentTargetEvent = 1;
    bool isAdventureFinish_ = false;
    TimeCounter nextCheck_{1, 0};
    EventSystemState shown_ = EventSystemState::None, told_ = EventSystemState::None;
};

inline SailingAdventureSystem& SailingEvent() { return SailingAdventureSystem::Inst(); }

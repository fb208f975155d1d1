#pragma once
// The rules of the sailing adventure over the player's record: his ship, who sails on it, the points that they bring each day, and the places
// and missions of the voyage. SailingAdventureSystem owns it; panels ask that.
#include "data/records/SailingInfo.h"
#include "engine/time/DateTime.h"
#include "events/sailing/SailingEventModel.h"
#include "events/sailing/SailingMissionModel.h"

class ManagerModel;

class SailingAdventureModel {
public:
    static constexpr int MAXLEVEL = 3, AdventureConsumePoint = 10;
    static SailingAdventureInfo& Info();  // as it is now: a cloud save puts another one in its place
    SailingAdventureModel();              // with the places and missions of the tables
    void UpdateInfo();                    // takes up a record that is new
    void Reset();                         // the adventure as if he had never sailed

    // ---- its days
    bool CanSignIn() const;  // it's the first look at a new day
    bool SignIn();           // whose points are then counted anew; false when it isn't
    void UpdateSignOnTime();
    bool CanEnterOtherAdventure() const;  // the days for its prizes ended more than five days ago

    // ---- the ship
    int GetLv() const;
    void SetLv(int value);
    int MaxManagerCount() const;
    int DailyManagerMaxReward() const;
    int NextDailyManagerMaxReward() const;  // of the next ship; of this one when there is none

    // ---- points
    int GetEventPoints() const { return Info().eventPoints; }
    void SetEventPoints(int value, bool directRefreshValue);  // without it the number stays as it is until coins have flown there
    int GetSailingPointUsed() const { return Info().sailingPointUsed; }
    void SetSailingPointUsed(int value) { Info().sailingPointUsed = value; }
    int GetAdventureCost() const { return AdventureConsumePoint; }  // of a step of the boat

    // ---- who sails
    const std::vector<int>& GetManagerList() const { return Info().workedManager; }
    void UpdateManagerList(const std::vector<int>& managerList);
    static int GetEventPointRewardByManager(const ManagerModel& manager);  // a minute
    int GetPerMinRewardPoint() const { return EventPointRewardPerMin; }    // of all who sail
    void UpdatePerMinRewardPoint();                                        // after any of them has changed
    int GetCurrentManagerReward() const { return Info().managerRewardPoint; }  // today
    bool ManagerRewardFull() const { return GetCurrentManagerReward() >= DailyManagerMaxReward(); }
    void UpdateCurrentManagerReward();  // a minute has passed

    // ---- places and missions, as they stand in the tables
    const std::vector<std::unique_ptr<SailingEventModel>>& GetAllEvents() const { return m_eventModels; }
    const std::vector<std::shared_ptr<SailingMissionModel>>& GetSailingMissionModels() const { return m_sailingMissions; }
    void UpdateAllEventState();
    bool IsAllEventFinish() const;
    bool IsHaveEventReady() const;
    bool HaveGetRewardMission() const;

private:
    std::vector<std::unique_ptr<SailingEventModel>> m_eventModels;
    std::vector<std::shared_ptr<SailingMissionModel>> m_sailingMissions;
    int EventPointRewardPerMin = 0;
    DateTime LastSignOnTime;  // the first day of year 1 for never
};

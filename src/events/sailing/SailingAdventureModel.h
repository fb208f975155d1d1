#pragma once
// The rules of the sailing adventure over the player's record: his ship, who sails on it, and the points that they bring each day.
#include "data/records/SailingInfo.h"

class ManagerModel;

class SailingAdventureModel {
public:
    static constexpr int MAXLEVEL = 3, AdventureConsumePoint = 10;  // a step of the boat costs so many points
    static SailingAdventureInfo& Info();  // as it is now: a cloud save puts another one in its place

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

    // ---- who sails
    std::vector<ManagerModel*> GetManagerList() const;  // a place that is free holds none
    void UpdateManagerList(const std::vector<ManagerModel*>& managers);
    static int GetEventPointRewardByManager(const ManagerModel& manager);  // a minute
    int EventPointRewardPerMin() const;
    int GetCurrentManagerReward() const { return Info().managerRewardPoint; }  // today
    bool ManagerRewardFull() const { return GetCurrentManagerReward() >= DailyManagerMaxReward(); }
    void UpdateCurrentManagerReward();  // a minute has passed

    bool SignIn();  // true on the first look at a new day, whose points are then counted anew
};

#pragma once
// Seven days in an event world with visitors and a dice board. The player comes three times a day, rolls all dice, claims what is ready,
// opens the next building as soon as possible and upgrades the others. Each world derives its own class.
#include "PlayedWeek.h"

class EventBuildingModel;
class EventMission;

class EventWeek : public PlayedWeek {
public:
    EventWeek(Diary& diary, GameType world, double visitorsPerMinute);  // `visitorsPerMinute`: visitors to each building
    std::vector<Measure> Play();

protected:
    virtual double VisitorIncome() = 0;  // coins that all buildings together earn from one visitor each
    virtual bool Roll() = 0;             // one roll with its results; false if there are no dice
    virtual std::vector<EventMission*> OpenMissions() = 0;
    // Buildings() returns at least those that are open and the next one, in their order. Worth() returns how much each coin adds to a
    // building's income; 0 while coins can't upgrade it.
    virtual std::vector<EventBuildingModel*> Buildings() = 0;
    virtual double Worth(const EventBuildingModel& building) = 0;
    // Returns a building to upgrade with something other than coins, or null. Called when Buy() spends no coins. `canSpendCoins`: the
    // player could pay for an upgrade with coins.
    virtual EventBuildingModel* Other(bool /*canSpendCoins*/) { return nullptr; }
    // How much income each coin adds if it pays for the next level, or for all levels up to the next jump, whichever adds more. Each level
    // multiplies the price by `priceGrowth` and the income by `incomeGrowth`.
    static double Worth(const EventBuildingModel& building, double priceGrowth, double incomeGrowth);

private:
    double Income() override { return VisitorIncome() * visitorsPerMinute_; }
    double Act() override;
    void Claim();
    bool Buy();
    EventBuildingModel* MissionTarget();

    double visitorsPerMinute_;
    double longestIdle_ = 0, lastBuilding_ = 0, lastMission_ = 0;
};

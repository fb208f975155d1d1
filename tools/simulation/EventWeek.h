#pragma once
// Seven days in an event world with guests and a dice board. He comes three times a day, throws every die at once, claims what is ready, opens the
// next building as soon as he can, and raises the others. A world derives from it and says what it has for that.
#include "PlayedWeek.h"

class EventBuildingModel;
class EventMission;

class EventWeek : public PlayedWeek {
public:
    EventWeek(Diary& diary, GameType world, double guestsPerMinute);  // of each building
    std::vector<Measure> Play();

protected:
    virtual double GuestIncome() = 0;                       // of one guest in each building
    virtual bool Roll() = 0;                                // and takes what it brings; false: no dice
    virtual std::vector<EventMission*> OpenMissions() = 0;  // the open ones
    // The buildings in their order, as far as they can open now, and how much a coin adds to the income of one; 0 while coins can't raise it.
    virtual std::vector<EventBuildingModel*> Buildings() = 0;
    virtual double Worth(const EventBuildingModel& building) = 0;
    virtual EventBuildingModel* Other(bool /*canSpendCoins*/) { return nullptr; }  // to raise with something else, while no coins are spent
    // What a run of levels to the next leap brings for its price, by the growth of both.
    static double Worth(const EventBuildingModel& building, double priceGrowth, double incomeGrowth);

private:
    double Income() override { return GuestIncome() * guestsPerMinute_; }
    double Act() override;
    void Claim();
    bool Buy();
    EventBuildingModel* AskedFor();

    double guestsPerMinute_;
    double longestIdle_ = 0, lastBuilding_ = 0, lastMission_ = 0;
};

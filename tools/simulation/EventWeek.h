#pragma once
// Seven days in an event world with guests and a dice board. He comes three times a day, throws every die at once, claims what is ready, opens the
// next building as soon as he can, and raises the others. A world derives from it and says what it has for that.
#include "PlayedWorld.h"

#include "framework/AppStatic.h"

class BattlePass;
class EventBuildingModel;
class EventTask;

class EventWeek {
public:
    EventWeek(Diary& diary, GameType world, double guestsPerMinute);  // of each building
    virtual ~EventWeek() = default;
    std::vector<Measure> Play();

protected:
    virtual double GuestIncome() = 0;              // of one guest in each building
    virtual bool Throw() = 0;                      // and takes what it brings; false: no dice
    virtual std::vector<EventTask*> Tasks() = 0;   // the open ones
    virtual BattlePass& Pass() = 0;
    // The buildings in their order, as far as they can open now, and how much a coin adds to the income of one; 0 while coins can't raise it.
    virtual std::vector<EventBuildingModel*> Buildings() = 0;
    virtual double Worth(const EventBuildingModel& building) = 0;
    virtual EventBuildingModel* Other(bool /*canSpendCoins*/) { return nullptr; }  // to raise with something else, while no coins are spent
    // What a run of levels to the next leap brings for its price, by the growth of both.
    static double Worth(const EventBuildingModel& building, double priceGrowth, double incomeGrowth);

private:
    void Note(Entry::Kind kind, std::string what);
    void ComeBack(double away);
    void Pass(double seconds);
    double Act();
    void Claim();
    bool Buy();
    EventBuildingModel* AskedFor();
    double Income() { return GuestIncome() * guestsPerMinute_; }  // coins a minute

    Diary& diary_;
    GameType world_;
    double guestsPerMinute_;
    OpenedChests chests_;
    double clock_ = 0, played_ = 0, due_ = 0, idle_ = 0, longestIdle_ = 0, lastBuilding_ = 0, lastTask_ = 0;
    bool canBuy_ = false;
};

#pragma once
// Seven days in an event world, three visits a day: time passes, the world earns, and he does one thing after the other. A world derives
// from it and says what he does.
#include "PlayedWorld.h"

#include "framework/AppStatic.h"

class PlayedWeek {
public:
    PlayedWeek(Diary& diary, GameType world);
    virtual ~PlayedWeek() = default;

protected:
    virtual double Income() = 0;                             // coins a minute, also while he is away
    virtual double Sold(double /*minutes*/) { return 0; }    // besides, while he is there: a minute, in so many of them
    virtual double Act() = 0;                                // and how long it takes
    virtual void OnComeBack() {}

    void PlayDays();
    void Note(Entry::Kind kind, std::string what);
    void TrainManagers();
    // What a second with nothing to buy is: saving is no waiting.
    double Wait();

    const GameType world_;
    double clock_ = 0, idle_ = 0;  // seconds since the beginning, and since he last had something to do
    bool canBuy_ = false;          // something that would help him can be paid

private:
    void ComeBack(double away);
    void Pass(double seconds);
    Diary& diary_;
    OpenedChests chests_;
    double played_ = 0, due_ = 0;
};

#pragma once
// The window of a timed event: earned by stars, opened for some days, followed perhaps by days in which its rewards can still be taken,
// and closed until all events begin anew.
#include <string>

#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

struct TutorialFlag;

enum class EventSystemState {
    None,
    NotReady,
    Visual,  // not earned yet, but it can be looked at
    Ready,
    Opened,
    Reward,
    Closed,
};

// An event world as the scheduler sees it.
struct IEventSystem : Tracked {
    virtual EventSystemState GetEventSystemState() = 0;
    virtual int GetPriority() = 0;  // the highest that is ready opens first
    virtual GameType GetGameType() const { return GameType::Normal; }  // where it is played; what waits there is found by it
    virtual void OpenEvent() = 0;   // if it is ready
    virtual bool IsUnderWay() = 0;  // it was opened, and its days aren't over, even if it can't be entered now
    virtual DateTime EventEndTime() = 0;  // the first day of year 1 while it waits for its turn
    virtual bool IsItsSeason() const { return true; }  // an event that hasn't begun waits for it
    virtual void CountDay() {}             // he plays today, wherever he is
    virtual void Initial() {}              // takes up its record: after loading, and in each new chapter
    virtual void ResetForNextEvent() = 0;  // forgets what he has there, but for what he paid for, and waits for its turn
    int CompareTo(IEventSystem& other) { return other.GetPriority() - GetPriority(); }  // below 0: it opens before the other
};

namespace EventGates {
int Score();  // all stars on the way here
bool CanOpenAdventure();
bool CanVisualAdventure(GameType world);
}  // namespace EventGates

// Reckons the state from the end that is stored. A world derives from it, says where that stands, and joins the scheduler.
class BaseEventsModel : public IEventSystem {
public:
    DateTime EventEndTime() override;
    void EventOpen();         // its days begin now
    EventSystemState GetEventSystemState() override;
    bool IsUnderWay() override;
    bool IsPast();            // it was opened, and its days have passed
    void OpenEvent() override;
    virtual bool CanEnterEvent();  // or be looked at: the harbour shows its entrance
    double GetLeftTime();          // seconds that its days still last
    virtual int EventRewardDays() const { return 0; }

protected:
    virtual std::string& StoredEnd() = 0;               // in its record; what is no date stands for none
    virtual TutorialFlag EntranceTutorial() const = 0;  // its entrance shows from then on
    virtual int EventDurationDays() const { return 7; }
    virtual void OnOpen() {}
    void UpdateEventEndTime();  // from the record, which a cloud save may have replaced
    std::string unstored_;      // for StoredEnd, before there is a record

private:
    DateTime eventEndTime_;
};

#pragma once
// The states of a timed event. It needs a certain number of stars, is open for some days, may have some more days to take rewards, and then
// stays closed until it begins again.
#include <string>

#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

struct TutorialFlag;

enum class EventSystemState {
    None,
    NotReady,
    Visual,  // not enough stars yet, but the event is already announced
    Ready,
    Opened,
    Reward,
    Closed,
};

// A timed event, as EventScheduler uses it.
struct IEventSystem : Tracked {
    virtual EventSystemState GetEventSystemState() = 0;
    virtual int GetPriority() = 0;                                     // of all ready events, the one with the highest priority opens first
    virtual GameType GetGameType() const { return GameType::Normal; }  // world of the event, by which EventScheduler finds its claims
    virtual void OpenEvent() = 0;                                      // only opens the event if it is ready
    virtual bool IsUnderWay() = 0;                                     // opened and not yet closed, even if it can't be entered now
    virtual DateTime EventEndTime() = 0;                               // the default DateTime while the event waits for its turn
    virtual bool IsItsSeason() const { return true; }                  // if false, the event can't begin, but an open event continues
    // Called once a second in every world. Override it to count the days on which the game is played.
    virtual void CountDay() {}
    // Called at each start of the harbour, and after the events' records were replaced.
    virtual void Initial() {}
    // Resets the event's progress; the event then waits for its turn.
    virtual void ResetForNextEvent() = 0;
    int CompareTo(IEventSystem& other) { return other.GetPriority() - GetPriority(); }  // negative if this event opens before the other event
};

namespace EventGates {
int Score();            // stars of all chapters so far
bool IsTownOpen();      // whether the player has enough stars and the chapter's restaurant
bool HasReachedTown();  // whether the harbour shows the town's button, also in a new chapter without a restaurant
bool IsNetFishOpen();
bool CanOpenAdventure();
bool CanVisualAdventure(GameType world);
}  // namespace EventGates

// Computes the state from the saved end of the event, which a derived class provides. The event must also join EventScheduler.
class BaseEventsModel : public IEventSystem {
public:
    DateTime EventEndTime() override;
    void EventOpen();  // starts the event's days now
    EventSystemState GetEventSystemState() override;
    bool IsUnderWay() override;
    bool IsPast();  // whether its days have ended, even if rewards can still be taken
    void OpenEvent() override;
    virtual bool CanEnterEvent();  // whether it is announced, open or in its days for rewards
    double GetLeftTime();          // seconds until the event ends; after that, until its days for rewards end
    virtual int EventRewardDays() const { return 0; }

protected:
    virtual std::string& StoredEnd() = 0;               // saved date of the event's end; "-1" or empty before it opens
    virtual TutorialFlag EntranceTutorial() const = 0;  // returns the tutorial flag that is set when the event first opens
    virtual int EventDurationDays() const { return 7; }
    virtual void OnOpen() {}
    void UpdateEventEndTime();  // reads the record, which a cloud save may have replaced
    std::string unstored_;      // StoredEnd() returns this text while the event has no record

private:
    DateTime eventEndTime_;
};

#include "missions/events/EventScheduler.h"

#include "../models/TestPlayer.h"
#include "core/TimeUtils.h"
#include "engine/time/Clock.h"
#include "models/neighbours/IWorlds.h"

namespace {
struct World : BaseEventsModel, IEventSystem {
    World(const char* name, int priority, int days, int rewardDays) : name(name), priority(priority), days(days), rewardDays(rewardDays) {}
    EventSystemState GetEventSystemState() override { return BaseEventsModel::GetEventSystemState(); }
    int GetPriority() override { return priority; }
    void OpenEvent() override { EventOpen(); }
    bool IsUnderWay() override { return BaseEventsModel::IsUnderWay(); }
    int EventRewardDays() const override { return rewardDays; }
    BaseEventsInfo& BaseInfo() override { return info; }
    int EventDurationDays() const override { return days; }
    bool IsItsSeason() const override { return name != "Christmas"; }

    std::string name;
    int priority, days, rewardDays;
    BaseEventsInfo info;
};
}  // namespace

class EventSchedulerTest : public PlayerTest, public IWorlds {
protected:
    void SetUp() override {
        Start(ShippedTables());
        player().ChangeChapter();
        AppStatic().OpenSailingAdventureIndex = 3;
        Answer<IWorlds>(this);
        for (World& world : worlds) EventScheduler::Inst().Join(world);
        GoTo("2027-02-01 10:00:00");
    }
    void RestartEvents() override {
        for (World& world : worlds) world.info.InitDefault();
    }
    static void GoTo(const char* time) { Clock::PushCalendar(DateTime::Parse(time)->SecondsSince(TimeUtils::GetDateTime())); }
    std::string Check(bool isSceneStart) {
        EventScheduler::Inst().CheckAllActivity(isSceneStart);
        std::string open;
        for (World& world : worlds)
            if (world.IsUnderWay()) open += world.name + (world.GetEventSystemState() == EventSystemState::Reward ? " rewards " : " until ") + world.info.eventEndTime;
        return open;
    }
    World worlds[4] = {{"Sailing", 1, 5, 3}, {"Aquarium", 2, 7, 0}, {"Christmas", 4, 7, 0}, {"Theme park", 3, 7, 0}};
};

TEST_F(EventSchedulerTest, EventsTakeTurns) {
    struct {
        const char* time;
        bool isSceneStart;
        const char* open;
    } const checks[] = {
        {"2027-02-01 10:00:00", true, "Theme park until 2027-02-08 10:00:00"},
        {"2027-02-08 09:59:59", false, "Theme park until 2027-02-08 10:00:00"},
        {"2027-02-08 10:00:00", false, "Aquarium until 2027-02-15 10:00:00"},
        {"2027-02-15 10:00:00", false, "Sailing until 2027-02-20 10:00:00"},
        {"2027-02-20 10:00:00", true, "Sailing rewards 2027-02-20 10:00:00"},
        {"2027-02-23 10:00:00", false, ""},
        {"2027-02-23 10:00:00", true, "Theme park until 2027-03-02 10:00:00"},
    };
    for (const auto& check : checks) {
        GoTo(check.time);
        EXPECT_EQ(Check(check.isSceneStart), check.open) << check.time;
    }
}

// A higher threshold may close what is under way, but takes nothing from it.
TEST_F(EventSchedulerTest, AClosedGateResetsNoEventThatIsUnderWay) {
    Check(true);
    AppStatic().OpenSailingAdventureIndex = 30;
    EXPECT_EQ(worlds[3].GetEventSystemState(), EventSystemState::NotReady);
    EXPECT_EQ(Check(true), "Theme park until 2027-02-08 10:00:00");
}

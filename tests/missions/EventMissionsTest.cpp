#include "missions/events/EventMissionSystem.h"

#include <gtest/gtest.h>

namespace {
enum class Line { First, Second };
enum class Target { Money, Dice };
struct Mission : IEventMission<Line, Target> {
    Mission(int id, Line line, Target target) : id(id), line(line), target(target) {}
    int GetId() const override { return id; }
    Line GetMissionUpdateType() const override { return line; }
    Target GetMissionTargetType() const override { return target; }
    void UpdateMission(const BigInteger& value) override { sum = sum + value; }
    int id;
    Line line;
    Target target;
    BigInteger sum;
};
}  // namespace

TEST(EventMissionsTest, CountOnlyTheirOwnTarget) {
    Context context;
    auto& missions = EventMissionSystem<Mission, Line, Target>::Inst();
    missions.Initial({std::make_shared<Mission>(1, Line::First, Target::Money), std::make_shared<Mission>(2, Line::Second, Target::Dice),
                      std::make_shared<Mission>(3, Line::Second, Target::Money)});
    int news = 0;
    EvtDispatcher::AddListener(Events::UpdateMission, {NoOwner, [&](const EventArgs&) { ++news; }});
    missions.UpdateMissionByTargetType(Target::Money, 5);
    missions.UpdateMissionByTargetType(Target::Money, 2, 7);
    EXPECT_EQ(news, 2);
    EXPECT_EQ(missions.GetMissionById(1)->sum, 7);
    EXPECT_EQ(missions.GetMissionById(2)->sum, 0);
    EXPECT_EQ(missions.GetMissionByUpdateType(Line::Second).size(), 2u);
    missions.Dispose();
    missions.UpdateMissionByTargetType(Target::Money, 1);
    EXPECT_FALSE(Log::Find("MissionSystem not be initialized").empty()) << "updates after Dispose() are logged";
    missions.Initial({std::make_shared<Mission>(4, Line::First, Target::Dice)});
    missions.UpdateMissionByTargetType(Target::Money, 1);
    EXPECT_EQ(news, 2);
}

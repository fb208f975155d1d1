/*
 * Tests helpers that switch objects on and off, compare and sum lists, convert enums and dates,
 * and find the corners of rectangles. The fixture gives each test a fresh Context and an empty,
 * quiet log, and the test of delays moves time on with Engine::Run().
 */
#include "spare/words/ExpansionMethod.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

using namespace ExpansionMethod;

namespace {
struct MoreOperationsTest : testing::Test {
    Context fresh;
    void SetUp() override { Log::SetQuiet(true), Log::Clear(); }
    void TearDown() override { Log::SetQuiet(false); }
};
}  // namespace

TEST_F(MoreOperationsTest, ActivatesObjectsNowOrLater) {
    GameObject* lamp = GameObject::Create("Lamp");
    SetState(lamp, true, 0.5f);  // the state is already the same, so nothing is planned
    SetState(lamp, false);
    // If the first call had planned a change after all, the lamp would come back on within this
    // second.
    Engine::Run(1);
    EXPECT_FALSE(lamp->ActiveSelf());

    Clock::SetTimeScale(0);  // doesn't stop the delay of SetState(), which is in real time
    SetState(lamp, true, 0.5f);
    // At 0.4 seconds the delay of 0.5 is still running, and at 0.6 it is over.
    Engine::Run(0.4);
    EXPECT_FALSE(lamp->ActiveSelf());
    Engine::Run(0.2);
    EXPECT_TRUE(lamp->ActiveSelf());
    SetState(lamp, false, 0.0005f);
    EXPECT_FALSE(lamp->ActiveSelf()) << "less than a millisecond is no wait";

    SetState(lamp, true, 0.1f);
    lamp->Destroy();
    Engine::Run(0.5);  // the lamp is gone: the planned change only logs an error
    EXPECT_THROW(SetState(static_cast<GameObject*>(nullptr), true), DeadReference);
}

TEST_F(MoreOperationsTest, ComparesAndSumsLists) {
    // The order doesn't matter, but the number of equal elements does.
    EXPECT_TRUE(CompareLists({1, 2, 2}, {2, 1, 2}));
    EXPECT_FALSE(CompareLists({1, 2}, {1, 2, 2}));
    EXPECT_TRUE(Contains(std::vector{1, 2}, std::vector<int>{}));
    EXPECT_FALSE(Contains(std::vector{1, 2}, std::vector{2, 3}));
    // Sums the first count + add elements: 2 and 1 give 5 + 10 + 15 = 30. A count of -1 takes the
    // whole list.
    struct { int count, add, sum; } sums[] = {{-1, 1, 30}, {1, 0, 5}, {0, 0, 0}, {2, 1, 30}};
    for (const auto& s : sums) EXPECT_EQ(GetTotal({5, 10, 15}, s.count, s.add), s.sum) << s.count << " " << s.add;
    // Asks for two elements of a list that has one.
    EXPECT_THROW(GetTotal({5}, 1, 1), std::out_of_range);
    EXPECT_EQ(AllElementsToString(std::vector{1, 2, 3}), "1,2,3,");
    // The letter takes two bytes in UTF-8, so changing the first byte alone wouldn't do.
    EXPECT_EQ(UpperFirstChar("öl"), "Öl");
    EXPECT_EQ(UpperFirstChar(""), "");
}

TEST_F(MoreOperationsTest, ConvertsSeafoodToLinesAndBack) {
    EXPECT_EQ(ToMachineType(SeafoodType::Eel), eMachineType::Eel);
    EXPECT_EQ(ToSeafoodType(eMachineType::Salmon), SeafoodType::Salmon);
    EXPECT_EQ(int(ToSeafoodType(eMachineType::None)), -1);
}

TEST_F(MoreOperationsTest, RefusesDatesOutsideTheCalendar) {
    // An hour ahead of UTC: ToDateTime() turns 12:00 into 13:00, while the two functions for
    // digits ignore the zone.
    Clock::SetZone(60);
    EXPECT_EQ(ToDateFrom10Digits(0), DateTime(1970, 1, 1));
    EXPECT_EQ(ToDateFrom13Digits(1000), DateTime(1970, 1, 1, 0, 0, 1));
    EXPECT_EQ(ToDateTime(DateTime(2024, 5, 6, 12).ticks), DateTime(2024, 5, 6, 13));
    for (int64_t tick : {int64_t(-1), INT64_MAX}) EXPECT_THROW(ToDateTime(tick), std::out_of_range);
    // Large values must not wrap round into the valid range. At ten million ticks a second,
    // 1844674407371 seconds would pass 2^64 and leave 448384 ticks, which looks like a proper
    // date.
    for (int64_t seconds : {int64_t(-99999999999), int64_t(999999999999), int64_t(1844674407371), INT64_MAX / 3}) EXPECT_THROW(ToDateFrom10Digits(seconds), std::out_of_range) << seconds;
    EXPECT_THROW(ToDateFrom13Digits(INT64_MAX), std::out_of_range);
}

TEST_F(MoreOperationsTest, FindsTheCornersOfRectangles) {
    GameObject* picture = GameObject::Create("Picture");
    UiRect* rect = picture->MakeRect();
    auto corners = GetRectCorners(*rect);
    EXPECT_EQ(GetRectCorner(*rect, 7), corners[3]);
    // Shows that an index is clamped to 0 to 3 and doesn't wrap: 7 would give 3 either way, but -2
    // would wrap to 2.
    EXPECT_EQ(GetRectCorner(*rect, -2), corners[0]);
    EXPECT_LT(corners[0].x, corners[3].x);
    EXPECT_LT(corners[0].y, corners[1].y);
    // Corners 0 and 2 lie on a diagonal, so the point halfway between them is the centre.
    EXPECT_EQ(GetRectCenter(*rect), (corners[0] + corners[2]) * 0.5f);
}

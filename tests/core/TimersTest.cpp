#include <gtest/gtest.h>

#include "core/CountDownLatch.h"
#include "core/TimeCounter.h"

TEST(TimeCounter, CountsWhenItIsStepped) {
    std::vector<float> told;
    TimeCounter counter(3, 0);
    counter.onCurrentTimeChanged = {Process, [&](float time) { told.push_back(time); }};
    counter.Step(1);
    counter.Step(1);
    EXPECT_FALSE(counter.IsFinish());
    EXPECT_FLOAT_EQ(counter.LeftTimePercent(), 1.0f / 3);
    counter.Step(1);
    EXPECT_TRUE(counter.IsFinish());
    counter.SetMaxTime(2);
    EXPECT_EQ(counter.LeftTime(), -1);
    EXPECT_EQ(counter.CurrentTimePercent(), 1);
    counter.Reset();
    EXPECT_EQ(told, (std::vector<float>{1, 2, 3, 0}));
    EXPECT_EQ(TimeCounter().CurrentTimePercent(), 1) << "nothing to wait for is done";
    EXPECT_EQ(TimeCounter().LeftTimePercent(), 0);
}

TEST(CountDownLatch, RunsFromTheLastCountOn) {
    int runs = 0;
    CountDownLatch latch(2, {Process, [&] { ++runs; }});
    latch.CountDown();
    EXPECT_EQ(runs, 0);
    latch.CountDown();
    latch.CountDown();
    EXPECT_EQ(runs, 2);
}

/*
 * Checks when MainLoop runs the actions given to it. Posts from the main thread run immediately,
 * and those from other threads wait for the next engine step. Delayed actions wait for a time or a
 * condition and are dropped once their owner is gone.
 */
#include "framework/MainLoop.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/Context.h"
#include "engine/Engine.h"

TEST(MainLoopTest, RunsPostsOfOtherThreadsInOrderInTheNextFrame) {
    Context context;
    MainLoop::Initialize();
    std::string done;
    MainLoop::Post([&] { done += "at once "; });
    EXPECT_EQ(done, "at once ");
    std::thread([&] {
        // The index is captured by value because the action runs after the loop has ended. The
        // join below ensures that all three posts are queued before the frame.
        for (int i = 0; i < 3; ++i) MainLoop::Post([&done, i] { done += std::to_string(i); });
    }).join();
    EXPECT_EQ(done, "at once ");
    Engine::Step(0.01);
    EXPECT_EQ(done, "at once 012");
}

TEST(MainLoopTest, WaitsForDelaysAndConditions) {
    Context context;
    MainLoop::Initialize();
    std::string done;
    bool isOpen = false;
    std::thread([&] { MainLoop::PostDelayed({NoOwner, [&] { done += "late "; }}, std::chrono::milliseconds(1500)); }).join();
    MainLoop::PostDelayed({NoOwner, [&] { done += "open "; }}, {NoOwner, [&] { return isOpen; }});
    // The delay of 1.5 s lies between the checks at 1.4 s and 1.7 s.
    Engine::Run(1.4);
    EXPECT_EQ(done, "");
    Engine::Run(0.3);
    EXPECT_EQ(done, "late ");
    isOpen = true;
    // This ends at 1.9 s. The condition became true at 1.7 s, and the next check comes at about 2
    // s.
    Engine::Run(0.2);
    EXPECT_EQ(done, "late ") << "the condition is checked once a second";
    Engine::Run(0.2);
    EXPECT_EQ(done, "late open ");
}

TEST(MainLoopTest, DropsDelayedActionsWithTheirOwner) {
    Context context;
    MainLoop::Initialize();
    int calls = 0, questions = 0;
    auto panel = std::make_unique<Tracked>();
    Callback<void()> act(panel.get(), [&] { ++calls; });
    MainLoop::PostDelayed(act, std::chrono::milliseconds(500));
    MainLoop::PostDelayed(act, {NoOwner, [&] { return ++questions > 1; }});
    MainLoop::PostDelayed({NoOwner, [&] { ++calls; }}, {panel.get(), [&] { return ++questions > 2; }});
    panel.reset();
    Engine::Run(3);
    EXPECT_EQ(calls, 0);
    // Both questions come from the second action, whose condition has no owner and turns true on
    // the second check; act is then dropped because its owner is gone. The third condition belongs
    // to the panel and isn't asked.
    EXPECT_EQ(questions, 2);
    EXPECT_EQ(Routines::Count(), 0);
}

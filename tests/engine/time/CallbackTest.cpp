/*
 * Checks how callbacks compare and call their methods, and how a signal copes with changes while
 * it is being called. The callbacks write letters into a log, so one string shows which of them
 * ran and in which order. Tracked owners are destroyed in the middle of a call or before it, and
 * their callbacks must then be skipped and dropped.
 */
#include "engine/time/Callback.h"

#include <gtest/gtest.h>

#include "engine/Log.h"

namespace {
struct HandBell : Tracked {
    std::string log;
    virtual void Ring() { log += 'r'; }
    void Strike(int times) { log += std::to_string(times); }
};
struct ShipsBell : HandBell {
    void Ring() override { log += 's'; }
    // Gives the comparison below a second method with the same signature as Ring.
    void Hang() {}
};
}  // namespace

TEST(CallbackTest, EqualsTheSameMethodOfTheSameObject) {
    ShipsBell bell, other;
    using Call = Callback<void()>;
    auto silence = [] {};
    Call ring(&bell, &ShipsBell::Ring), lambda(&bell, silence), copy = lambda;
    EXPECT_EQ(ring, Call(&bell, &ShipsBell::Ring));
    EXPECT_FALSE(ring == Call(&other, &ShipsBell::Ring));
    EXPECT_FALSE(ring == Call(&bell, &ShipsBell::Hang));
    EXPECT_EQ(lambda, copy);
    // A lambda has no identity to compare: a copy of the callback is equal, but a second callback
    // made from the same lambda is not.
    EXPECT_FALSE(lambda == Call(&bell, silence));
    // The pointer names the base's method, but the call is virtual and reaches the override, so
    // the log gets an s and not an r.
    Call(&bell, &HandBell::Ring)();
    EXPECT_EQ(bell.log, "s");
    Callback<void(int)> strike(&bell, &HandBell::Strike), any(&bell, &HandBell::Ring);
    strike(8);
    any(8);  // a method may leave out the arguments
    EXPECT_EQ(bell.log, "s8s");
}

TEST(SignalTest, CallsTheOldestFirstAndContinuesAfterAFailure) {
    Log::SetQuiet(true);
    Log::Clear();
    Signal<> signal;
    std::string log;
    auto bell = std::make_unique<HandBell>();
    Tracked owner;
    // Destroys the owner of the next callback and adds a new one during the call. The b must be
    // skipped because its owner is gone, and the n must wait for the next call, so the first round
    // gives "ac" and the second "acn".
    signal.Add({&owner, [&] {
                    log += 'a';
                    bell.reset();
                    signal.Add({&owner, [&] { log += 'n'; }});
                }});
    signal.Add({bell.get(), [&] { log += 'b'; }});
    ShipsBell broken;
    signal.Add({&broken, [] { throw std::runtime_error("cracked"); }});
    signal.Add({NoOwner, [] { throw std::runtime_error("melted"); }});
    signal.Add({&owner, [&] { log += 'c'; }});
    signal();
    EXPECT_EQ(std::exchange(log, ""), "ac");
    EXPECT_FALSE(Log::Find("a callback of ShipsBell failed: cracked").empty());
    EXPECT_FALSE(Log::Find("a callback failed: melted").empty());
    signal();
    EXPECT_EQ(log, "acn");
    signal.Clear();
    signal();
    EXPECT_EQ(log, "acn");
    Log::SetQuiet(false);
}

TEST(SignalTest, SkipsCallbacksThatWereJustRemoved) {
    auto signal = std::make_unique<Signal<>>();
    Tracked owner;
    std::string log;
    HandBell bell;
    signal->Add({&owner, [&] {
                     log += 'a';
                     // Removal works by equality: a new callback for the same object and method
                     // finds the one added below.
                     signal->Remove({&bell, &HandBell::Ring});
                     signal->Add({&owner, [&] { log += 'n'; }});
                 }});
    signal->Add({&bell, &HandBell::Ring});
    signal->Add({&owner, [&] { log += 'b'; }});
    (*signal)();
    EXPECT_EQ(std::exchange(log, ""), "ab");
    EXPECT_EQ(bell.log, "");
    signal->Add({&owner, [&] { signal.reset(); }});
    signal->Add({&owner, [&] { log += 'c'; }});
    (*signal)();
    EXPECT_EQ(log, "abnc");  // all callbacks have run, although the signal was destroyed meanwhile
}

TEST(SignalTest, RemovesCallbacksWhoseOwnerIsGone) {
    Signal<> told, silent;
    auto crate = std::make_shared<int>();
    for (int i = 0; i < 1000; ++i) {
        Tracked guest;
        silent.Add({&guest, [crate] {}});  // this signal is never called: adding callbacks must remove dead ones
        if (i % 10 == 0) told.Add({&guest, [crate] {}});
    }
    told();
    // Each callback still stored holds a copy of the crate, so the count shows how many dead ones
    // remain.
    EXPECT_LT(crate.use_count(), 50);
    silent.Clear();
    EXPECT_EQ(crate.use_count(), 1) << "calling a signal removes its dead callbacks";
}

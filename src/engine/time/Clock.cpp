#include "engine/time/Clock.h"

#include "engine/Context.h"

namespace {
struct State {
    float delta = 0, realDelta = 0, scale = 1;
    double now = 0, realNow = 0, milliseconds = 0, untilStep = 0;
    int frame = 0, zone = 0;
    bool inFixedStep = false;
    double calendar = double(DateTime(2026, 1, 1, 8).ToUnix());
};
State& Get() { return Context::Of<State>(); }
}  // namespace

float Clock::Delta() {
    State& s = Get();
    return s.inFixedStep ? FixedStep : s.delta;
}
float Clock::RealDelta() { return Get().realDelta; }
double Clock::Now() { return Get().now; }
double Clock::RealNow() { return Get().realNow; }
int64_t Clock::Milliseconds() { return int64_t(Get().milliseconds); }
int Clock::Frame() { return Get().frame; }
bool Clock::InFixedStep() { return Get().inFixedStep; }
float Clock::TimeScale() { return Get().scale; }
void Clock::SetTimeScale(float scale) { Get().scale = scale < 0 ? 0 : scale; }

DateTime Clock::UtcNow() { return DateTime(DateTime::UnixEpoch + int64_t(Get().calendar * 1e6) * 10, DateTime::Kind::Utc); }
DateTime Clock::LocalNow() { return ToLocal(UtcNow()); }
DateTime Clock::ToLocal(DateTime utc) { return DateTime(utc.ticks + Get().zone * 60 * DateTime::TicksPerSecond, DateTime::Kind::Local); }
DateTime Clock::ToUtc(DateTime local) { return DateTime(local.ticks - Get().zone * 60 * DateTime::TicksPerSecond, DateTime::Kind::Utc); }
void Clock::SetZone(int minutesEastOfUtc) { Get().zone = minutesEastOfUtc; }
void Clock::SetUtc(DateTime now) { Get().calendar = double(now.ticks - DateTime::UnixEpoch) / DateTime::TicksPerSecond; }
void Clock::PushCalendar(double seconds) { Get().calendar += seconds; }

void Clock::Advance(double seconds) {
    State& s = Get();
    Pass(seconds);
    double counted = seconds > 1.0 / 3 ? 1.0 / 3 : seconds;
    s.realDelta = float(counted);
    s.delta = float(counted * s.scale);
    s.realNow += counted;
    s.now += counted * s.scale;
    s.untilStep += counted * s.scale;
    ++s.frame;
}

void Clock::Pass(double seconds) {
    State& s = Get();
    s.milliseconds += seconds * 1000;
    s.calendar += seconds;
}

int Clock::FixedStepsDue() {
    State& s = Get();
    // The last fraction is forgiven, so that 60 frames of 1/60 s hold 50 steps.
    int steps = int(s.untilStep / 0.02 + 1e-6);
    s.untilStep -= steps * 0.02;
    return steps;
}

void Clock::SetInFixedStep(bool on) { Get().inFixedStep = on; }

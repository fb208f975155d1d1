#include "engine/time/Clock.h"

#include "engine/Context.h"

namespace {
struct Clocks {
    float delta = 0, realDelta = 0, scale = 1;
    double now = 0, realNow = 0, milliseconds = 0, untilStep = 0;
    int frame = 0, zone = 0;
    bool inFixedStep = false;
    double calendar = double(DateTime(2026, 1, 1, 8).ToUnix());
};
Clocks& TheClocks() { return Context::Of<Clocks>(); }
}  // namespace

float Clock::Delta() {
    Clocks& s = TheClocks();
    return s.inFixedStep ? FixedStep : s.delta;
}
float Clock::RealDelta() { return TheClocks().realDelta; }
double Clock::Now() { return TheClocks().now; }
double Clock::RealNow() { return TheClocks().realNow; }
int64_t Clock::Milliseconds() { return int64_t(TheClocks().milliseconds); }
int Clock::Frame() { return TheClocks().frame; }
float Clock::TimeScale() { return TheClocks().scale; }
void Clock::SetTimeScale(float scale) { TheClocks().scale = scale < 0 ? 0 : scale; }

DateTime Clock::UtcNow() { return DateTime(DateTime::UnixEpoch + int64_t(TheClocks().calendar * 1e6) * 10, DateTime::Kind::Utc); }
DateTime Clock::LocalNow() { return ToLocal(UtcNow()); }
DateTime Clock::ToLocal(DateTime utc) { return DateTime(utc.ticks + TheClocks().zone * 60 * DateTime::TicksPerSecond, DateTime::Kind::Local); }
DateTime Clock::ToUtc(DateTime local) { return DateTime(local.ticks - TheClocks().zone * 60 * DateTime::TicksPerSecond, DateTime::Kind::Utc); }
void Clock::SetZone(int minutesEastOfUtc) { TheClocks().zone = minutesEastOfUtc; }
void Clock::SetUtc(DateTime now) { TheClocks().calendar = double(now.ticks - DateTime::UnixEpoch) / DateTime::TicksPerSecond; }
void Clock::PushCalendar(double seconds) { TheClocks().calendar += seconds; }

void Clock::Advance(double seconds) {
    Clocks& s = TheClocks();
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
    Clocks& s = TheClocks();
    s.milliseconds += seconds * 1000;
    s.calendar += seconds;
}

int Clock::FixedStepsDue() {
    Clocks& s = TheClocks();
    // Allow for a rounding error, so that 60 frames of 1/60 s have 50 steps.
    int steps = int(s.untilStep / 0.02 + 1e-6);
    s.untilStep -= steps * 0.02;
    return steps;
}

void Clock::SetInFixedStep(bool on) { TheClocks().inFixedStep = on; }

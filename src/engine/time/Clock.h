#pragma once
// The game's times: scaled (stops while the scale is 0), real, and the calendar. The code that runs the engine passes in the seconds since
// the last frame. Game code must not read the system's time.
#include <cstdint>

#include "engine/time/DateTime.h"

namespace Clock {
constexpr float FixedStep = 0.02f;

float Delta();      // scaled seconds of this frame; 0.02 inside a fixed step
float RealDelta();  // unscaled seconds of this frame, at most 1/3
double Now();       // scaled seconds since the start, at the beginning of this frame
double RealNow();   // unscaled seconds since the start; a frame counts as 1/3 s at most
int64_t Milliseconds();  // real milliseconds since the start, including pauses
int Frame();

float TimeScale();
void SetTimeScale(float scale);

// ---- calendar
DateTime LocalNow();
DateTime UtcNow();
DateTime ToLocal(DateTime utc);
DateTime ToUtc(DateTime local);
void SetZone(int minutesEastOfUtc);
void SetUtc(DateTime now);
void PushCalendar(double seconds);  // moves only the calendar, not the other clocks

// For the frame loop. `seconds` is the real time since the last frame.
void Advance(double seconds);
void Pass(double seconds);  // for time without frames, such as a pause
int FixedStepsDue();
void SetInFixedStep(bool on);
}  // namespace Clock

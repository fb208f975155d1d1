#pragma once
// The game's three times: scaled (stands still while the scale is 0), real, and the calendar. Whoever runs the engine
// hands in how much passed; nothing else asks the operating system for the time.
#include <cstdint>

#include "engine/time/DateTime.h"

namespace Clock {
constexpr float FixedStep = 0.02f;

float Delta();      // scaled seconds of this frame; 0.02 inside a fixed step
float RealDelta();  // unscaled seconds of this frame
double Now();       // scaled seconds since the start, at the beginning of this frame
double RealNow();   // unscaled seconds since the start; a frame counts at most 1/3 s
int64_t Milliseconds();  // real milliseconds since the start; pauses count whole
int Frame();

float TimeScale();
void SetTimeScale(float scale);

// Calendar.
DateTime LocalNow();
DateTime UtcNow();
DateTime ToLocal(DateTime utc);
DateTime ToUtc(DateTime local);
void SetZone(int minutesEastOfUtc);
void SetUtc(DateTime now);
void PushCalendar(double seconds);  // fires no delay

// For the frame loop. Advance takes the real seconds since the last frame.
void Advance(double seconds);
void Pass(double seconds);  // time in which no frame ran: a pause
int FixedStepsDue();
void SetInFixedStep(bool on);
}  // namespace Clock

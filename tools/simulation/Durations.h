#pragma once
// Seconds in a minute, an hour and a day.
inline constexpr double Minute = 60, Hour = 3600, Day = 86400;

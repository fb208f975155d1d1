#pragma once
// In seconds.
inline constexpr double Minute = 60, Hour = 3600, Day = 86400;

#pragma once
// Durations as timers show them, dates as records keep them, and the time by several clocks.
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace TimeUtils {
// ---- durations in seconds
std::string GetTimeStrExact(double s, bool remainMS = false);  // 01:01:01:01 with days, 01:01:01, 00:59
std::string GetTimeStrForBlackFriday(double s);                // "2d" from one day on, else 23:59:59
std::string GetTimeStrJustHour(double s);                      // hours may exceed 23
// In the words of the player's language: "6d", "7.5 s".
enum class Unit { Day, Hour, Minute, Second };
std::string InUnits(const std::string& number, Unit unit);
std::string GetDateTimeStr(int min);  // "2d 4h", "4h 5m", "5m"

// ---- dates
std::string GetDateTimeStr();  // the local time now, as "yyyy-MM-dd HH:mm:ss"
std::string GetDateTimeStr(const DateTime& t);
DateTime GetDateTime();
DateTime GetDateTime(std::string_view str);  // the first day of year 1 when it can't be read
DateTime GetDateTime(std::string_view str, int zone);       // a date from that time zone (minutes east of UTC), by the player's clock
double GetTimeSub(const DateTime& t1, const DateTime& t2);  // seconds between them, whichever comes first
DateTime GetNextMonday(const DateTime& time);  // its midnight; that of the same day on a Monday
double SecondsToMidnight();

// ---- clocks
int64_t GetNowSec();  // Unix time
float GetGameTime();  // scaled seconds since the game started
}  // namespace TimeUtils

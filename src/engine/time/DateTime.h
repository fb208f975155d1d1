#pragma once
// A date and time in ticks of 100 ns since 0001-01-01 00:00, and the kind of clock that it was read from.
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct DateTime {
    enum class Kind { Unspecified, Utc, Local };
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerDay = 86400 * TicksPerSecond;
    static constexpr int64_t UnixEpoch = 621355968000000000;  // ticks of 1970-01-01
    static constexpr int64_t MaxTicks = 3155378975999999999;  // last tick of the year 9999

    int64_t ticks = 0;
    Kind kind = Kind::Unspecified;

    DateTime() = default;
    explicit DateTime(int64_t t, Kind k = Kind::Unspecified) : ticks(t), kind(k) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind k = Kind::Unspecified);
    static DateTime FromUnix(int64_t seconds) { return DateTime(UnixEpoch + seconds * TicksPerSecond, Kind::Utc); }
    int64_t ToUnix() const { return (ticks - UnixEpoch) / TicksPerSecond; }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return int(ticks / (3600 * TicksPerSecond) % 24); }
    int Minute() const { return int(ticks / (60 * TicksPerSecond) % 60); }
    int Second() const { return int(ticks / TicksPerSecond % 60); }
    int DayOfWeek() const { return int((ticks / TicksPerDay + 1) % 7); }  // 0 is Sunday
    int DayOfYear() const;
    DateTime Date() const { return DateTime(ticks - ticks % TicksPerDay, kind); }
    DateTime AddSeconds(double s) const { return DateTime(ticks + int64_t(s * TicksPerSecond), kind); }
    DateTime AddDays(double d) const { return DateTime(ticks + int64_t(d * double(TicksPerDay)), kind); }
    double SecondsSince(DateTime earlier) const { return double(ticks - earlier.ticks) / TicksPerSecond; }

    // "yyyy-MM-dd HH:mm:ss", as most records store dates.
    std::string ToText() const;
    static std::optional<DateTime> Parse(std::string_view text);

    friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }
    friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }
};

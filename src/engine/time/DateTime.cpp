#include "engine/time/DateTime.h"

#include <fmt/format.h>

namespace {
struct Civil {
    int year, month, day;
};

// Days since 0001-01-01. The calculation uses eras of 400 years that begin in March.
int64_t DaysOf(int year, int month, int day) {
    year -= month <= 2;
    int64_t era = year / 400;
    int64_t yearOfEra = year - era * 400;
    int64_t dayOfYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    int64_t dayOfEra = yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear;
    return era * 146097 + dayOfEra - 306;
}

Civil CivilOf(int64_t days) {
    days += 306;
    int64_t era = days / 146097;
    int64_t dayOfEra = days % 146097;
    int64_t yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
    int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    int64_t m = (5 * dayOfYear + 2) / 153;
    int month = int(m < 10 ? m + 3 : m - 9);
    return {int(yearOfEra + era * 400 + (month <= 2)), month, int(dayOfYear - (153 * m + 2) / 5 + 1)};
}
}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind k)
    : ticks(DaysOf(year, month, day) * TicksPerDay + (hour * 3600LL + minute * 60LL + second) * TicksPerSecond), kind(k) {}

int DateTime::Year() const { return CivilOf(ticks / TicksPerDay).year; }
int DateTime::Month() const { return CivilOf(ticks / TicksPerDay).month; }
int DateTime::Day() const { return CivilOf(ticks / TicksPerDay).day; }
int DateTime::DayOfYear() const { return int(ticks / TicksPerDay - DaysOf(Year(), 1, 1)) + 1; }

std::string DateTime::ToText() const {
    Civil c = CivilOf(ticks / TicksPerDay);
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", c.year, c.month, c.day, Hour(), Minute(), Second());
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    constexpr std::string_view shape = "0000-00-00 00:00:00";
    if (text.size() != shape.size()) return std::nullopt;
    int parts[6] = {}, part = 0;
    for (size_t i = 0; i < shape.size(); ++i) {
        if (shape[i] == '0') {
            if (text[i] < '0' || text[i] > '9') return std::nullopt;
            parts[part] = parts[part] * 10 + (text[i] - '0');
        } else {
            if (text[i] != shape[i]) return std::nullopt;
            ++part;
        }
    }
    auto [year, month, day, hour, minute, second] = parts;
    if (year < 1 || month < 1 || month > 12 || day < 1 || day > 31 || hour > 23 || minute > 59 || second > 59) return std::nullopt;
    DateTime date(year, month, day, hour, minute, second);
    if (date.Day() != day) return std::nullopt;  // a day that the month doesn't have, such as 31 February
    return date;
}

#include "core/DateUtils.h"

#include "engine/text/FillText.h"
#include "engine/time/Clock.h"

DateUtils::Duration DateUtils::Split(double seconds) {
    Duration d;
    d.days = int64_t(seconds / DayInSecs);
    seconds -= double(d.days * DayInSecs);
    d.hours = int64_t(seconds / HourInSecs);
    seconds -= double(d.hours * HourInSecs);
    d.minutes = int64_t(seconds / MinuteInSecs);
    d.seconds = seconds - double(d.minutes * MinuteInSecs);
    return d;
}

std::string DateUtils::GetTimeDurationStr(float second, std::string_view format) {
    Duration d = Split(second);
    return FillText(format, d.days, d.hours, d.minutes, float(d.seconds));
}

int64_t DateUtils::NowUtcTick() { return Clock::UtcNow().ticks; }
int64_t DateUtils::GetUtcTick(const DateTime& time) { return time.kind == DateTime::Kind::Utc ? time.ticks : Clock::ToUtc(time).ticks; }
DateTime DateUtils::TicksToLocalDateTime(int64_t tick) { return Clock::ToLocal(TicksToUtcDateTime(tick)); }
DateTime DateUtils::TicksToUtcDateTime(int64_t tick) { return DateTime(tick, DateTime::Kind::Utc); }
DateTime DateUtils::MillisecondTicksToUnixDateTime(int64_t tick) { return TicksToUtcDateTime(DateTime::UnixEpoch + tick * 10000); }
DateTime DateUtils::SecondTicksToUnixDateTime(int64_t tick) { return MillisecondTicksToUnixDateTime(tick * 1000); }

#pragma once
// Durations and clocks that the game doesn't need today.
#include "core/TimeUtils.h"
#include "engine/time/Callback.h"

namespace TimeUtils {
std::string GetTimeStr24H(double s);  // hours, minutes and seconds as six digits, without whole days
std::string GetTimeStrChinese(float s);
int64_t GetNowMilliSec();

// ---- the time of a web server
// Gets the local time from the first web server in the settings that sends a valid date, else from this device.
void GetNetTime(Callback<void(DateTime)> cb);
void GetNetTimeFromUrl(const std::string& url, Callback<void(DateTime)> cb, Callback<void()> failCb);
}  // namespace TimeUtils

#pragma once
// More durations and clocks than the game needs today.
#include "core/TimeUtils.h"
#include "engine/time/Callback.h"

namespace TimeUtils {
std::string GetTimeStr24H(double s);                           // the six digits of the time within the day
std::string GetTimeStrChinese(float s);
int64_t GetNowMilliSec();

// ---- the time of a web server
// The time by the first server of the settings that answers, else by this device. Local time.
void GetNetTime(Callback<void(DateTime)> cb);
void GetNetTimeFromUrl(const std::string& url, Callback<void(DateTime)> cb, Callback<void()> failCb);
}  // namespace TimeUtils

#pragma once
// The player's sign-in days, his time away and when to ask for a rating, also before he is loaded. Once he is, this works on
// his live record, as DataStatic::playerRecord() does.
#include "engine/time/DateTime.h"

namespace PlayerStatic {
int GetInstallDays();
DateTime GetInstallGameDate();
int GetOfflineMins();
int64_t GetLastLeaveGameTime();  // ticks
void RecordLastLeaveGame();

bool CanSignup();
bool Signup();  // once a day; true when it counted
int GetSignupDays();

bool HasRateUs();
void SetHasRateUs(bool flag);
DateTime GetNextRateUsTime();
void AddRateTimeAfterHour(float h);
}  // namespace PlayerStatic

namespace SignupUtils {
using PlayerStatic::CanSignup, PlayerStatic::GetSignupDays, PlayerStatic::Signup;
}

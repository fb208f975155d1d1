#pragma once
// The player's sign-in days, the time away and the next request for a rating. Unlike DataStatic::playerRecord(), these functions also work
// before the player is loaded; afterwards, they use the same live record.
#include "engine/time/DateTime.h"

namespace PlayerStatic {
int GetInstallDays();
DateTime GetInstallGameDate();
int GetOfflineMins();
int64_t GetLastLeaveGameTime();  // a DateTime's ticks
void RecordLastLeaveGame();

bool CanSignup();
bool Signup();  // counts at most one sign-in a day; returns whether it did
int GetSignupDays();

bool HasRateUs();
void SetHasRateUs(bool flag);
DateTime GetNextRateUsTime();
void AddRateTimeAfterHour(float h);
}  // namespace PlayerStatic

namespace SignupUtils {
using PlayerStatic::CanSignup, PlayerStatic::GetSignupDays, PlayerStatic::Signup;
}

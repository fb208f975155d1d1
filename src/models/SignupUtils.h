#pragma once
// The days on which the player came: counted once a day, by the record of his progress.
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"

namespace SignupUtils {
inline int GetSignupDays() { return DataStatic::playerRecord()->GetSignupDays(); }
inline bool CanSignup() { return DataStatic::playerRecord()->CanSignup(); }
inline bool Signup() { return DataStatic::playerRecord()->Signup(); }  // true when today was still open
}  // namespace SignupUtils

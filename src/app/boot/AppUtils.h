#pragma once
// What the build and the calendar say about this run.
namespace AppUtils {
int GetVersionCode();            // 1.5.18 is 10518
void CheckInHolidayPromotion();  // sets AppStatic's flags of the season
void CheckAppVersionCode();      // the player's record follows the version
void CopyRemoteValues();         // from the remote configuration into AppStatic, each time it answers
}  // namespace AppUtils

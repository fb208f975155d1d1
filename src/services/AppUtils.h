#pragma once
// What the build, the device and the calendar say about this run, and small decisions that hang on them.
#include <string>

#include "engine/data/Json.h"

namespace AppUtils {
// ---- the build
int GetVersionCode(const std::string& version);  // 1.5.18 is 10518; a fourth part is added
float ToSingle(const std::string& value);        // 1 when it is no number
void CheckAppVersionCode();                      // the player's record follows the version

// ---- the device
std::string GetAdId();                // "DEFAULT" where there is no service for it, "none" where that one has none
std::string generateDeviceUniqueIdentifier();  // the same at each start
void GetDeviceAndroidVersion();       // into AppStatic
bool ShouldShowNotificationPermission();
void GetAndroidSafeArea();            // what older devices keep free above the game
bool RequestAndroidPNotchScreen();
int RequestAndroidStatusBarHeight();  // pixels
void ToastText(const std::string& text);
bool IsIPad();
std::string GetCurrentSymbol(const std::string& currencyCode);  // "€"; the last one found when nobody knows the code
const std::string& GetSymbol();       // the last one found

// ---- the calendar
void CheckInHolidayPromotion();       // sets AppStatic's flags of the season
bool IsInHolidayPromotion();
double GetHolidayPromotionLeftTime();  // seconds

// ---- shop and ads
void InitAd3D();                      // none stand in the world
bool OpenWeekendPackIndex();          // the player is far enough for weekend packs
void CloseInterstitialAd();           // he has bought something: none until the game ends
void CheckOpenInterstitialAd();       // nor ever again from the next start on
void FireBaseEventReport(const std::string& eventName, double revenue, const std::string& currency);  // past all rules, to the analytics service alone
std::string GetGiftCodeValue(const std::string& code);  // the reward; empty when nobody knows the code
std::string GetChapterGiftPackId(int chapterIndex);     // empty when the chapter has none
void UpdateThinkingDataStrategyProperties(const std::string& packId, const Json& properties);
void SendThinkingDataStrategyProperties(const std::string& packId);

void ForceCrash();                    // for who tries what a crash leaves behind
void BackToFactory();                 // asks whether to leave an event's world
}  // namespace AppUtils

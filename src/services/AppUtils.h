#pragma once
// Information about the build, the device and the calendar, and small decisions that depend on it.
#include <string>

#include "engine/data/Json.h"

namespace AppUtils {
// ---- the build
int GetVersionCode(const std::string& version);  // 1.5.18 becomes 10518, and 1.5.18.2 becomes 10520
float ToSingle(const std::string& value);        // 1 if the text isn't a number
void CheckAppVersionCode();                      // stores the current version in the player's record

// ---- the device
std::string GetAdId();                         // "DEFAULT" if there is no advertising service, "none" if the service has no id
std::string generateDeviceUniqueIdentifier();  // the same at each start
void GetDeviceAndroidVersion();                // stores the version in AppStatic
bool ShouldShowNotificationPermission();
void GetAndroidSafeArea();  // fits the panels to the notch on devices up to API level 27, which don't report a safe area
bool RequestAndroidPNotchScreen();
int RequestAndroidStatusBarHeight();  // height in pixels
void ToastText(const std::string& text);
bool IsIPad();
std::string GetCurrentSymbol(const std::string& currencyCode);  // such as "€"; for an unknown code, the last symbol that was found
const std::string& GetSymbol();                                 // the last symbol that GetCurrentSymbol() found

// ---- the calendar
void CheckInHolidayPromotion();  // sets AppStatic's flags for Black Friday and Christmas
bool IsInHolidayPromotion();
double GetHolidayPromotionLeftTime();  // seconds until Black Friday's sale ends; 0 at other times

// ---- shop and ads
void InitAd3D();                 // clears an unused flag for ads in the 3D world
bool OpenWeekendPackIndex();     // whether the chapters' stars suffice for the larger Sunday pack
void CloseInterstitialAd();      // call it after a purchase: switches automatic interstitials off
void CheckOpenInterstitialAd();  // switches automatic interstitials off if the player has ever bought something
// Sends the event directly to the analytics service, without AnalyticsManager.
void FireBaseEventReport(const std::string& eventName, double revenue, const std::string& currency);
std::string GetGiftCodeValue(const std::string& code);  // the code's reward; empty if the code is unknown
std::string GetChapterGiftPackId(int chapterIndex);     // empty if the player is offered no gift pack in this chapter
void UpdateThinkingDataStrategyProperties(const std::string& packId, const Json& properties);
void SendThinkingDataStrategyProperties(const std::string& packId);

void ForceCrash();     // to test what happens after a crash
void BackToFactory();  // asks whether to return to the harbour
}  // namespace AppUtils

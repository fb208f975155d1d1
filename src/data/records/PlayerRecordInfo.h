#pragma once
// The player's saved dates, counters, one-time flags, ids and settings.
#include "engine/data/Fields.h"
#include "framework/text/SystemLanguage.h"

// Time zone in which the player left each world, in minutes east of UTC.
struct LeaveTimeZones {
    static int CurrentZone();
    int game = CurrentZone(), aquarium = CurrentZone(), christmas = CurrentZone(), legoLand = CurrentZone(), netFish = CurrentZone(), town = CurrentZone();
    FIELDS(game, aquarium, christmas, legoLand, netFish, town)
};

struct PlayerRecordInfo {
    static SystemLanguage DeviceLanguage();

    bool firstOpenTime = false;
    std::string installGameDate, lastLeaveGameDate, lastSignupDate, nextRateUsDate;
    bool hasRateUs = false;
    int signupDays = 0;
    std::vector<int> tutorialRecord;
    std::string lastWatchADTime;
    int rewardVideoWatchedNum = 0, watchVideoNumToday = 0;
    bool hasRateUsOrRefuseThrice = false;
    int RateUsShowTime = 0;
    std::string lastRatingPopupDateStr, missionDate;
    int watchADToday_every = 0;
    std::string lastWatchADTime_every;
    int openChestToday = 0;
    std::string lastOpenChestTime;
    int upgradeMachineToday = 0;
    std::string lastUpgradeMachineTime;
    bool hasInstallSend = false, hasSendSecondEvents = false, hasEnterTownSend = false;
    int townBattlePassLv = 0, aquariumBattlePassLv = 0, legoLandBattlePassLv = 0;
    std::string lastLeaveAquariumDate;
    bool cantRefreshAquariumEvent = false;
    std::string lastLeaveChristmasDate, lastLeaveLegoLandDate, lastLeaveNetFishDate;
    bool isDebuggerUser = false, isOpenTestLocalPush = false, isOpenTestUMP = false, isOpenTestAnzu = false, isIdfaGranted = false,
        hasRecommendedGame = false, isIapUser = false;
    float totalPayment = 0, totalPayUSD = 0;
    bool isSetInterAdLimitTime = false;
    int InterAdLimitTime = 0;
    bool CheckAchievement = false;
    std::string uesrInstallReferrer;
    double aggregatedADValue = 0;
    std::string adid, dcid, fuid, loginId;
    int notificationPermissionsTimes = 0;
    std::string lastOpenClickProgressStr;
    int producedSalmonNum = 0, producedFoodNum = 0, selledFoodNum = 0, orderFinishedNum = 0;
    std::vector<int> GuidePass;
    int GameTime = 0;
    bool FirstRecharge = false, IsScore = false, IsAdvice = false, DebugOpen = false, IsHaveNegativeError = false,
        IsHaveAquariumCrystalError = false, IsCantEnterChapterBag = false;
    int preAppVersionCode = 0, lastAppVersionCode = 0;
    std::string Duid;
    SystemLanguage Language = DeviceLanguage();
    bool IsHasNotification = false;
    std::vector<int> NotificationGuideIdList, lastNotificationIdList;
    int offlineUnlockNetFishTimes = 0;
    std::string RevenueReports, usedResources, iapTimes;
    std::vector<std::string> thinkingDataStrategyPackIds;
    bool IsThinkingDataDebugModel = false;
    std::vector<std::string> usedGiftCodes;
    int gemMaxLevel = 0, gemCombineTimes = 0;
    std::string lastGemLevelUpTime;
    LeaveTimeZones lastLeaveZones;
    std::string lastPlayedDate;  // the player's last touch, in any world
    FIELDS(firstOpenTime, installGameDate, lastLeaveGameDate, lastSignupDate, nextRateUsDate, hasRateUs, signupDays, tutorialRecord,
           lastWatchADTime, rewardVideoWatchedNum, watchVideoNumToday, hasRateUsOrRefuseThrice, RateUsShowTime, lastRatingPopupDateStr,
           missionDate, watchADToday_every, lastWatchADTime_every, openChestToday, lastOpenChestTime, upgradeMachineToday,
           lastUpgradeMachineTime, hasInstallSend, hasSendSecondEvents, hasEnterTownSend, townBattlePassLv, aquariumBattlePassLv,
           legoLandBattlePassLv, lastLeaveAquariumDate, cantRefreshAquariumEvent, lastLeaveChristmasDate, lastLeaveLegoLandDate,
           lastLeaveNetFishDate, isDebuggerUser, isOpenTestLocalPush, isOpenTestUMP, isOpenTestAnzu, isIdfaGranted, hasRecommendedGame,
           isIapUser, totalPayment, totalPayUSD, isSetInterAdLimitTime, InterAdLimitTime, CheckAchievement, uesrInstallReferrer,
           aggregatedADValue, adid, dcid, fuid, loginId, notificationPermissionsTimes, lastOpenClickProgressStr, producedSalmonNum,
           producedFoodNum, selledFoodNum, orderFinishedNum, GuidePass, GameTime, FirstRecharge, IsScore, IsAdvice, DebugOpen,
           IsHaveNegativeError, IsHaveAquariumCrystalError, IsCantEnterChapterBag, preAppVersionCode, lastAppVersionCode, Duid, Language,
           IsHasNotification, NotificationGuideIdList, lastNotificationIdList, offlineUnlockNetFishTimes, RevenueReports, usedResources,
           iapTimes, thinkingDataStrategyPackIds, IsThinkingDataDebugModel, usedGiftCodes, gemMaxLevel, gemCombineTimes,
           lastGemLevelUpTime, lastLeaveZones, lastPlayedDate)

    void InitDefault();
};
template <>
const FieldTable& Fields::Of<PlayerRecordInfo>();

struct SettingInfo {
    bool vibrate = false, sound = false, bgm = false, shadow = false, trackingUsage = false;
    float bgmAdjust = 1, soundAdjust = 1;
    bool managerNoOnlyShowOwned = false;
    FIELDS(vibrate, sound, bgm, shadow, trackingUsage, bgmAdjust, soundAdjust, managerNoOnlyShowOwned)
    void InitDefault();
};

#include "shop/ShopInfo.h"

#include "core/TimeUtils.h"
#include "shop/store/Catalogue.h"

void ShopInfo::InitDefault() {
    *this = {};
    for (std::string* time : {&lastWatchADFreeChestTime, &lastWatchADFreeBarrelTime, &lastWatchADChristmasChestTime, &lastWatchADLegoFreeCardTime,
                              &lastWatchADLegoDiceTime, &lastWatchADNetFishFreeChestTime, &lastWatchADFreeGemTime, &lastWatchADFreeAquariumDiceTime,
                              &lastWatchClickPowerADTime, &lastTownRevenueADTime, &lastTownRevenueLimitTime, &lastAquariumRevenueADTime,
                              &lastAquariumRevenueLimitTime, &lastLegoLandRevenueADTime, &lastLegoLandRevenueLimitTime})
        *time = TimeUtils::GetDateTimeStr();
    ShopId2ProductId = BuiltInCatalogue();
    lastNetFishFreeTicket = 1;
    townShopInfo.emplace();
    subscriptionDailyInfo.emplace();
    popUpPackDailyInfo.emplace();
}

#pragma once
// What the shop keeps for the market, the town and the event worlds: rests after some videos, a town's daily goods, what partners bring.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

namespace WorldOffers {
// ---- twice the income of the town, the aquarium or the theme park for a video; after three of them a day's rest
int GetRevenueBuff(GameType world);
DateTime GetLastRevenueADTime(GameType world);  // when it ends
DateTime DoubledUntil(GameType world);          // the same; the first day of year 1 when it never was
void SetLastRevenueADTime(GameType world, const DateTime& end);
void NotifyRevenueChanged(GameType world);  // whoever shows it that it is another one now
DateTime GetLastRevenueLimitTime(GameType world);  // when the rest ends
int GetRevenueADCount(GameType world);
bool AddRevenueADCount(GameType world);  // true for the third

// ---- ten minutes' rest after three videos for stronger taps
bool CountClickPowerVideo();  // true for the third
DateTime ClickPowerRestEnd();

// ---- what the town sells today
std::vector<int> Buildings(bool isRare);  // whose pieces are of use by now
bool IsAnyHouseGrowing();                 // else nobody needs pieces any more
void RefreshTownDebris();
int GetTownDebrisIndex(size_t index);   // the building that offer 0 to 2 has pieces of; 0: there is none
int GetTownDebrisCount(size_t index);   // so many
int GetTownManagerIndex(size_t index);  // whose card the offers behind them have
bool GetBuyTownDebris(size_t place);    // of all six, the managers last
void SetBuyTownDebris(size_t place);
struct TownGoods {
    size_t place = 0;
    int id = 0, count = 0;  // a building and its pieces, or a manager and his cards
    bool isBought = false;
};
std::vector<TownGoods> GetTownGoods();  // what there is nothing of is left out
constexpr int NewTownGoodsPrice = 50;
bool AreOtherTownGoodsLeft();
void BuyNewTownGoods();  // these, for gems

// ---- partners
constexpr int PartnerGifts = 3;  // a day, chests and points each
int PartnerChests();
int PartnerPoints();
void TakePartnerChest();
void TakePartnerPoints();
void RefreshPartners();
int GetTownBusinessBuff();        // the town earns so many times as much
float ChristmasPartnerOrderCd();  // orders rest so much of their time
int NetFishPartnerScore();

// ---- the day's free tickets for fishing
void RefreshNetFishFreeTicket();
int NetFishFreeTicketCount();
void SetNetFishFreeTicketCount(int count);
bool HasAddNetFishFreeTicket();  // the player has them
void SetAddNetFishFreeTicket(bool isAdded);

// ---- the town's pack of buildings, on sale until this time once the town has opened it
constexpr double TownPackDays = 3;
bool CheckOpenTownBuildingCardsTime();  // it never was
DateTime GetLastTownBuildingCardsTime();
void SetLastTownBuildingCardsTime(const DateTime& end);
}  // namespace WorldOffers

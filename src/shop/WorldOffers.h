#pragma once
// What the shop keeps for the market, the town and the event worlds: rests after some videos, a town's daily goods, what partners bring.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

namespace WorldOffers {
// ---- twice the income of the town, the aquarium or the theme park for a video; after three of them a day's rest
int RevenueFactor(GameType world);
DateTime RevenueEnd(GameType world);
void SetRevenueEnd(GameType world, const DateTime& end);
DateTime RevenueRestEnd(GameType world);
int RevenueVideos(GameType world);
bool CountRevenueVideo(GameType world);  // true for the third

// ---- ten minutes' rest after three videos for stronger taps
int ClickPowerVideos();
bool CountClickPowerVideo();  // true for the third
DateTime ClickPowerRestEnd();

// ---- what the town sells today
std::vector<int> Buildings(bool isRare);  // whose pieces are of use by now
struct TownGoods {
    size_t place = 0;       // 0 to 2 buildings, 3 to 5 managers
    int id = 0, count = 0;  // pieces, or cards
    bool isBought = false;
};
void DrawTownGoods();
std::vector<TownGoods> GetTownGoods();  // what there is nothing of is left out
void BuyTownGoods(size_t place);

// ---- partners
constexpr int PartnerGifts = 3;  // a day, chests and points each
int PartnerChests();
int PartnerPoints();
void TakePartnerChest();
void TakePartnerPoints();
void RefreshPartners();
void RefreshFishingTickets();
}  // namespace WorldOffers

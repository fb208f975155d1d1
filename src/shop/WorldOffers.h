#pragma once
// What the shop keeps for the town and the event worlds: when doubled income ends, the videos that count towards a chest, the town's daily
// goods and its pack, the partners' gifts, and free fishing tickets.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

namespace WorldOffers {
// ---- doubled income of the town, the aquarium or the theme park for a video; the third video also brings a chest, at most once a day
int GetRevenueBuff(GameType world);
DateTime GetLastRevenueADTime(GameType world);  // when the doubled income ends or has ended; the current time if no end is saved
DateTime DoubledUntil(GameType world);          // when the doubled income ends or has ended; DateTime() if no end is saved
void SetLastRevenueADTime(GameType world, const DateTime& end);
void NotifyRevenueChanged(GameType world);         // updates all panels that show amounts. Call it whenever the world's income changes
DateTime GetLastRevenueLimitTime(GameType world);  // when videos count towards a chest again
int GetRevenueADCount(GameType world);
bool AddRevenueADCount(GameType world);  // true for the third video, which brings a chest

// ---- not used: videos for stronger taps; after three of them, ten minutes' break
bool CountClickPowerVideo();  // true for the third video
DateTime ClickPowerRestEnd();

// ---- the town's goods of the day
std::vector<int> Buildings(bool isRare);  // ids of the available buildings, common or rare, that still need pieces
bool DoesAnyBuildingNeedPieces();         // whether any available building still needs pieces
void RefreshTownDebris();
int GetTownDebrisIndex(size_t index);   // building whose pieces the offer sells, or 0; index: 0 to 2
int GetTownDebrisCount(size_t index);   // number of pieces in this offer
int GetTownManagerIndex(size_t index);  // manager whose card the offer sells; index: 0 to 2
bool GetBuyTownDebris(size_t place);    // whether this offer was bought; place: 0–2 pieces, 3–5 managers' cards
void SetBuyTownDebris(size_t place);
struct TownGoods {
    size_t place = 0;
    int id = 0, count = 0;  // building and number of pieces, or manager and number of cards
    bool isBought = false;
};
std::vector<TownGoods> GetTownGoods();  // offers that the player can use, and those already bought
constexpr int NewTownGoodsPrice = 50;
bool AreOtherTownGoodsLeft();
void BuyNewTownGoods();  // replaces today's goods, for gems

// ---- partners
constexpr int PartnerGifts = 3;  // chests a day, and as many portions of building points
int PartnerChests();
int PartnerPoints();
void TakePartnerChest();
void TakePartnerPoints();
void RefreshPartners();
int GetTownBusinessBuff();        // factor of the town's income
float ChristmasPartnerOrderCd();  // not used; factor of the waiting time between orders
int NetFishPartnerScore();

// ---- free fishing tickets of the day
void RefreshNetFishFreeTicket();
int NetFishFreeTicketCount();
void SetNetFishFreeTicketCount(int count);
bool HasAddNetFishFreeTicket();  // whether the player has received today's free tickets
void SetAddNetFishFreeTicket(bool isAdded);

// ---- the town's pack of building pieces, on sale for three days after the town has first offered it
constexpr double TownPackDays = 3;
bool CheckOpenTownBuildingCardsTime();  // true if the pack was never on sale
DateTime GetLastTownBuildingCardsTime();
void SetLastTownBuildingCardsTime(const DateTime& end);
}  // namespace WorldOffers

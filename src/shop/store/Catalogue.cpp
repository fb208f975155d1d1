#include "shop/store/Catalogue.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/data/JsonFields.h"

namespace {
constexpr const char* shopIds[] = {
    "VIPClub", "DailyChestsPackage", "SuperChestsPackage", "EpicChestsPackage", "Coupon1", "Coupon2", "Coupon3", "Gem2", "Gem3", "Gem4", "Gem5", "Gem6",
    "Star1", "Star2", "Star3", "OffLineManager", "DiscountedVIPClub", "DiscountedDailyChestsPackage", "DiscountedSuperChestsPackage",
    "DiscountedEpicChestsPackage", "DiscountedOffLineManager", "PiggyBankOpen", "PiggyBankUpgrade", "PiggyBankSecondUpgrade", "HawaiiManagers",
    "FinlandManagers", "SantoriniManagers", "BusinessPartner", "TownPass", "WeekendPackA", "WeekendPackB", "BuildingCardsPack", "PremiumRewards",
    "PremiumMember", "PremiumWeeklyMember", "AquariumPass", "SantaClaus", "ChristmasVoucher1", "ChristmasVoucher2", "ChristmasVoucher3",
    "ChristmasManagers", "LondonManagers", "ThemeParkPass", "WelcomePack", "TycoonPack", "LionToken", "MonopolyToken", "Gem7", "FishingMaster",
    "NetTicket1", "NetTicket2", "NetTicket3", "BeginnerPack", "ChristmasRareChest", "ChristmasEpicChest", "ChristmasEpicChests",
    "ChristmasLegendaryChest", "HawaiiManagersB", "HawaiiManagersC", "FinlandManagersB", "FinlandManagersC", "SantoriniManagersB",
    "SantoriniManagersC", "LondonManagersB", "NewYorkManagers", "NewYorkManagersB", "SpecialOfferRareChest", "SpecialOfferEpicChest",
    "SpecialOfferEpicChests"};
const std::set<std::string> keptForEver = {"VIPClub",        "OffLineManager",  "DiscountedVIPClub", "DiscountedOffLineManager", "PiggyBankUpgrade",
                                           "PiggyBankSecondUpgrade", "BusinessPartner", "TownPass",   "PremiumRewards",           "AquariumPass",
                                           "SantaClaus",     "ThemeParkPass",   "FishingMaster"};
const std::string prefix = "tidemill.idle.velm.";
// Exceptions from the rule that a product id is the prefix and the shop id in lower case.
const std::map<std::string, std::string> otherNames = {
    {"Coupon1", prefix + "noadtickets15"}, {"Coupon2", prefix + "noadtickets30"}, {"Coupon3", prefix + "noadtickets70"},
    {"OffLineManager", prefix + "offlineman"}, {"DiscountedVIPClub", prefix + "discounted.vipclub"},
    {"DiscountedDailyChestsPackage", prefix + "discounted.dailychestspackage"}, {"DiscountedSuperChestsPackage", prefix + "discounted.superchestspackage"},
    {"DiscountedEpicChestsPackage", prefix + "discounted.epicchestspackage"}, {"DiscountedOffLineManager", prefix + "discounted.offlineman"},
    {"PiggyBankOpen", prefix + "piggyopen"}, {"PiggyBankUpgrade", prefix + "firstupgrade"}, {"PiggyBankSecondUpgrade", prefix + "secondupgrade"},
    {"WeekendPackA", "tidemill.idle.weekendpacka"}, {"WeekendPackB", "tidemill.idle.weekendpackb"}, {"BuildingCardsPack", "tidemill.idle.buildingcardspack"},
    {"PremiumMember", "tidemillco.subscription_1m_01"}, {"PremiumWeeklyMember", "tidemillco.subscription_1w_01"},
    {"LionToken", prefix + "token1"}, {"MonopolyToken", prefix + "token2"},
    {"NetTicket1", prefix + "fishingtickets1"}, {"NetTicket2", prefix + "fishingtickets2"}, {"NetTicket3", prefix + "fishingtickets3"}};

std::string ProductOf(const std::string& shopId) {
    if (auto known = otherNames.find(shopId); known != otherNames.end()) return known->second;
    std::string small = shopId;
    std::transform(small.begin(), small.end(), small.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return prefix + small;
}
}  // namespace

std::string BuiltInCatalogue() {
    RCProducts catalogue;
    for (const std::string shopId : shopIds) {
        bool isSubscription = shopId == "PremiumMember" || shopId == "PremiumWeeklyMember";
        catalogue.products.push_back({shopId, ProductOf(shopId), isSubscription              ? ProductItem::Subscription
                                                                 : keptForEver.count(shopId) ? ProductItem::NonConsumable
                                                                                             : ProductItem::Consumable});
    }
    return JsonFields::Write(catalogue);
}

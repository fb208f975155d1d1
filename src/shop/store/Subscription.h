#pragma once
// The subscriber's daily gifts: one each day, and three larger ones on his way through the week, or through four of them. The store says
// until when he is a subscriber, and that holds while it is out of reach; the days he has claimed are counted here.
#include <array>
#include <vector>

#include "data/records/PropInfo.h"
#include "engine/time/DateTime.h"

class ShopItemInfo;
struct StorePurchase;

namespace Subscription {
const ShopItemInfo* Product();  // the one on offer, or the player's own
bool IsMonthly();
bool IsActive();
bool IsOf(const StorePurchase& purchase);  // his period is that one's: the store has told of it before its gifts came
std::array<int, 3> Milestones();  // days claimed
std::array<float, 3> Progress();  // from one milestone to the next

void CheckIsMonthDailySubscription();  // by the length of the period that is stored
void SetPeriod(const std::string& shopId, const StorePurchase& purchase);  // as the store reports it at each start
void Begin(const std::string& shopId, const StorePurchase& purchase);      // bought: with the first day's gift

int Days();
bool CanClaim();
void Claim();
bool CanClaim(int milestone);  // 0 to 2
void Claim(int milestone);
std::vector<PropInfo> DailyGift();
std::vector<PropInfo> FirstGift();  // with the first day's, at each purchase
std::vector<PropInfo> MilestoneGift(int milestone);
}  // namespace Subscription

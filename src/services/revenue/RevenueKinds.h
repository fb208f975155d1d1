#pragma once
// The arguments of Events::OnGameRevenue. For an ad: [eRevenueType, AdInfo, format, fromMax, adScene]; the last four are the members of
// AdRevenue. For a purchase: [eRevenueType, PurchaseInfo].
#include <string>

enum class eRevenueType { AD, IAP };

// What the store reports about a purchase.
struct PurchaseInfo {
    std::string ProductId, IsoCurrencyCode, TransactionId;
    double LocalizedPrice = 0;
    bool IsSubscription = false;
};

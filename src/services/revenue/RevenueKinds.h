#pragma once
// The arguments of Events::OnGameRevenue: for an ad [kind, AdInfo, format, fromMax, adScene] as in AdRevenue, for a purchase [kind, PurchaseInfo].
#include <string>

enum class eRevenueType { AD, IAP };

// What the store reports about a purchase.
struct PurchaseInfo {
    std::string ProductId, IsoCurrencyCode, TransactionId;
    double LocalizedPrice = 0;
    bool IsSubscription = false;
};

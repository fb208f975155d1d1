#pragma once
// What Events::OnGameRevenue carries: the kind, then for a film its AdInfo, format, whether the service itself counted it, and
// the scene that asked for it; for a purchase its PurchaseInfo.
#include <string>

enum class eRevenueType { AD, IAP };

// The store's word on one purchase.
struct PurchaseInfo {
    std::string ProductId, IsoCurrencyCode, TransactionId;
    double LocalizedPrice = 0;
    bool IsSubscription = false;
};

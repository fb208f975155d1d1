#pragma once
// The burst of coins where something was earned, with the amount above it. A lucky payout has its own look.
#include "engine/scene/Object.h"

class MultiCoinCom : public Component {
    REFLECTED
public:
    static constexpr float Seconds = 6;  // until the effect ends
    // With "0" no amount is shown; with an empty text, the amount in the template.
    void Open(const std::string& moneyText, bool isCrit);
};

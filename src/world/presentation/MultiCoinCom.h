#pragma once
// The burst of coins where something was earned, with the amount above it. A lucky payout has its own look.
#include "engine/scene/Object.h"

class MultiCoinCom : public Component {
    REFLECTED
public:
    static constexpr float Seconds = 6;  // until the effect ends
    // "0" hides the amount; an empty text doesn't change it.
    void Open(const std::string& moneyText, bool isCrit);
};

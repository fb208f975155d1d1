#pragma once
// The burst of coins where something was earned, with the amount above them. A lucky payout has a look of its own.
#include "engine/scene/Object.h"

class MultiCoinCom : public Component {
    REFLECTED
public:
    static constexpr float Seconds = 6;  // then it is over
    // "0" shows no amount; an empty text leaves the one of the template.
    void Open(const std::string& moneyText, bool isCrit);
};

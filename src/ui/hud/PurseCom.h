#pragma once
// One balance in the top bar: its picture, where winnings land, its number, and a plus that leads to more. The templates Purse and
// SmallPurse have it: <SmallPurse name="Coupon" kind="Coupon"/>.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"

struct Wallet;

class PurseCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void OnEnable() override;
    void Show();             // what he owns now; new gems light up green first
    const Wallet& Holds() const;

private:
    std::string Written() const;
    void Write(bool isNews);
    void GetMore();
    ePropId kind_ = ePropId::Gem;
    std::string page_;       // purchases that begin here are counted under the bar's name and this
    Color gain_, ink_;
    Ref<Text> number_;
    BigInteger shown_ = -1;  // nothing yet
};

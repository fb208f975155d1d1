#pragma once
// One counter in the top bar: its picture, to which rewards fly, the amount, and a plus button that leads to more. The templates Purse and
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
    // Shows what the player owns, without rewards that haven't reached the counter yet. If there are more gems than before, the number
    // first turns green.
    void Show();
    const Wallet& GetWallet() const;

private:
    std::string AmountText() const;
    void Write(bool isNews);
    void GetMore();
    ePropId kind_ = ePropId::Gem;
    std::string page_;  // added to the bar's name in the second argument of OpenShop()
    Color gain_, ink_;
    Ref<Text> number_;
    BigInteger shown_ = -1;  // -1: nothing shown yet
};

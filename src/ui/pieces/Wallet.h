#pragma once
// One of the player's currencies: its balance, its picture, and where to get more of it:
//
//     const Wallet& coins = Wallet::OfWorld(AppStatic().GameType);
//     button->SetInteractable(coins.Has(price));
//     button->onClickDis().Add({this, [] { Wallet::Of(ePropId::Gem).GetMore("ReefPanel"); }});
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

enum class GameType;

struct Wallet {
    static const Wallet& Of(ePropId kind);  // throws std::out_of_range if there is no Wallet for it
    static const Wallet& Of(eRes kind);
    static const Wallet& OfWorld(GameType world);                // the main currency of this world
    static const Wallet& Coins() { return Of(ePropId::Money); }  // coins of the harbour
    static const Wallet& Gems() { return Of(ePropId::Gem); }

    ePropId kind;
    const char *picture, *shopId;  // shopId: the shop's item for this currency; can be empty
    BigInteger (*Amount)();
    void (*Set)(const BigInteger& amount, bool flies);
    // Whether the currency is earned continuously, like coins.
    bool isEarned;

    bool Has(const BigInteger& cost) const { return Amount() >= cost; }
    std::string PriceText(const BigInteger& cost) const;  // if the player can't pay: red, and with their balance, such as "3/40"
    void Add(const BigInteger& gain, bool flies = true) const { Set(Amount() + gain, flies); }
    void Pay(const BigInteger& cost) const { Set(Amount() - cost, false); }
    // For a button whose price the player can't pay: calls IPanels::OfferCoins() for coins of the harbour and the Christmas village, and
    // opens the shop for other currencies. For stars in the harbour, a message also names another source.
    void GetMore(const std::string& page) const;
};

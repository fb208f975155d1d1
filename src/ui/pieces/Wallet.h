#pragma once
// A balance of the player, with the same functions for all currencies and worlds:
//
//     const Wallet& coins = Wallet::OfWorld(AppStatic().GameType);
//     button->SetInteractable(coins.Has(price));
//     button->onClickDis().Add({this, [] { Wallet::Of(ePropId::Gem).GetMore("ReefPanel"); }});
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

enum class GameType;

struct Wallet {
    static const Wallet& Of(ePropId kind);  // throws std::out_of_range if it isn't a currency
    static const Wallet& Of(eRes kind);
    static const Wallet& OfWorld(GameType world);                // the currency that is earned and spent in this world
    static const Wallet& Coins() { return Of(ePropId::Money); }  // of the harbour
    static const Wallet& Gems() { return Of(ePropId::Gem); }

    ePropId kind;
    const char *picture, *shopId;  // shopId: the shop's item with more of it
    BigInteger (*Amount)();
    void (*Set)(const BigInteger& amount, bool flies);
    // Earned continuously. Other currencies are counted one by one.
    bool isEarned;

    bool Has(const BigInteger& cost) const { return Amount() >= cost; }
    void Add(const BigInteger& gain, bool flies = true) const { Set(Amount() + gain, flies); }
    void Pay(const BigInteger& cost) const { Set(Amount() - cost, false); }
    // For a button whose price the player can't pay: offers free coins if they are due, or opens the shop. For stars, it says what else gives them.
    void GetMore(const std::string& page) const;
};

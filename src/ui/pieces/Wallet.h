#pragma once
// A balance of the player, the same for all kinds and worlds:
//
//     const Wallet& coins = Wallet::OfWorld(AppStatic().GameType);
//     button->SetInteractable(coins.Has(price));
//     button->onClickDis().Add({this, [] { Wallet::Of(ePropId::Gem).GetMore("ReefPanel"); }});
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

enum class GameType;

struct Wallet {
    static const Wallet& Of(ePropId kind);        // throws std::out_of_range for what is no balance
    static const Wallet& Of(eRes kind);
    static const Wallet& OfWorld(GameType world);  // the coins in which it earns and pays
    static const Wallet& Coins() { return Of(ePropId::Money); }  // of the harbour
    static const Wallet& Gems() { return Of(ePropId::Gem); }

    ePropId kind;
    const char *picture, *shopId;  // where the shop has more of it
    BigInteger (*Amount)();
    void (*Set)(const BigInteger& amount, bool flies);
    bool isEarned;  // comes in all the time; the others are counted one by one

    bool Has(const BigInteger& cost) const { return Amount() >= cost; }
    void Add(const BigInteger& gain, bool flies = true) const { Set(Amount() + gain, flies); }
    void Pay(const BigInteger& cost) const { Set(Amount() - cost, false); }
    // What a button does that can't be paid: free coins when it is time for some, or else the shop. Of stars he reads what else brings them.
    void GetMore(const std::string& page) const;
};

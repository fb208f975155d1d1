#include "ui/pieces/Wallet.h"

#include "core/StringUtils.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/IShop.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/PromptPopPanel.h"

#define BALANCE(Name) [] { return BigInteger(Player().Get##Name()); }, [](const BigInteger& amount, bool flies) { Player().Set##Name(amount, flies); }, true
#define COUNT(Name) [] { return BigInteger(Player().Get##Name()); }, [](const BigInteger& amount, bool flies) { Player().Set##Name(amount.ToInt(), flies); }, false
static const Wallet Wallets[] = {
    {ePropId::Money, "coin", "Cash1", BALANCE(Money)},
    {ePropId::Star, "coin_star", "Star1", COUNT(Star)},
    {ePropId::Gem, "gem", "Gem2", COUNT(Gem)},
    {ePropId::Coupon, "coupon", "Coupon1", [] { return BigInteger(Service<IShop>().GetCoupons()); },
     [](const BigInteger& amount, bool) { Service<IShop>().SetCoupons(amount.ToInt()); }, false},
    {ePropId::ConstructionPoints, "coin_village", "CPoint1", BALANCE(ConstructionPoints)},
    {ePropId::TownMoney, "Common/ic_town_coin", "", BALANCE(TownMoney)},
    {ePropId::AquariumMoney, "Common/ic_aquarium_coin", "AquariumOceanCoin1", BALANCE(AquariumMoney)},
    {ePropId::AquariumCrystal, "Common/ic_sapphire", "AquariumCrystal1", COUNT(AquariumCrystal)},
    {ePropId::AquariumDice, "Common/ic_dice", "AquariumDice1", COUNT(AquariumDice)},
    {ePropId::ChristmasMoney, "Common/ic_money_christmas", "ChristmasCash1", BALANCE(ChristmasMoney)},
    {ePropId::LegoLandMoney, "Common/ic_money_lego", "LegoCash1", BALANCE(LegoLandMoney)},
    {ePropId::LegoLandBattery, "Common/ic_battery_lego", "LegoBattery1", COUNT(LegoLandBattery)},
    {ePropId::LegoLandBlocks, "Common/ic_blocks_lego", "LegoBlock1", COUNT(LegoLandBlocks)},
    {ePropId::LegoLandDice, "Common/ic_dice_lego", "LegoDice1", COUNT(LegoLandDice)},
    {ePropId::NetFishPearl, "Common/ic_pearl", "NetPearl1", COUNT(NetFishPearl)},
    {ePropId::NetFishTicket, "Common/ic_ticket_netfish", "NetTicket1", COUNT(NetFishTicket)},
};
#undef BALANCE
#undef COUNT

const Wallet& Wallet::Of(ePropId kind) {
    for (const Wallet& wallet : Wallets)
        if (wallet.kind == kind) return wallet;
    throw std::out_of_range(fmt::format("there is no Wallet for {}", EnumName(kind)));
}

// eRes and ePropId have different numbers for gems and stars.
const Wallet& Wallet::Of(eRes kind) { return Of(kind == eRes::Gem ? ePropId::Gem : kind == eRes::Star ? ePropId::Star : ePropId(int(kind))); }

const Wallet& Wallet::OfWorld(GameType world) {
    switch (world) {
        case GameType::Normal: break;
        case GameType::Town: return Of(ePropId::TownMoney);
        case GameType::Aquarium: return Of(ePropId::AquariumMoney);
        case GameType::Christmas: return Of(ePropId::ChristmasMoney);
        case GameType::LegoLand: return Of(ePropId::LegoLandMoney);
        case GameType::NetFish: return Of(ePropId::NetFishPearl);
    }
    return Of(ePropId::Money);
}

std::string Wallet::PriceText(const BigInteger& cost) const {
    std::string price = StringUtils::GetNumStr(cost);
    return Has(cost) ? price : InColor("lacking", StringUtils::GetNumStr(Amount()) + "/" + price);
}

void Wallet::GetMore(const std::string& page) const {
    if (kind == ePropId::Money || kind == ePropId::ChristmasMoney) Service<IPanels>().OfferCoins();
    else OpenShop(shopId, page);
    // The message says that orders give stars, too.
    if (kind == ePropId::Star && AppStatic().GameType == GameType::Normal) PromptPopPanel::ShowStr(Localized("TutorialOrder2"));
}

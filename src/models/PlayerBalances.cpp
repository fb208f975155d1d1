// The player's balances: reading, setting, testing and paying them.
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "framework/AppStatic.h"
#include "models/Currency.h"
#include "models/DataStatic.h"
#include "models/Neighbours.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Sounds.h"

static constexpr Currency Coins{.prop = ePropId::Money, .guarded = true, .below = "Set Money Error!", .isBig = true, .sound = true, .tips = true};
static constexpr Currency Points{.prop = ePropId::ConstructionPoints, .below = "Set cPoint Error!", .isBig = true};
static constexpr Currency AquariumMoney{.prop = ePropId::AquariumMoney, .guarded = true, .below = "Set AquariumMoney Error!", .isBig = true, .sound = true};
static constexpr Currency AquariumCrystal{.prop = ePropId::AquariumCrystal, .guarded = true, .below = ""};
static constexpr Currency AquariumDice{.prop = ePropId::AquariumDice, .guarded = true};
static constexpr Currency TownMoney{.prop = ePropId::TownMoney, .isBig = true};
static constexpr Currency ChristmasMoney{.prop = ePropId::ChristmasMoney, .guarded = true, .below = "SetChristmasMoney Error!", .isBig = true, .sound = true, .tips = true};
static constexpr Currency ChristmasVoucher{.prop = ePropId::ChristmasVoucher, .guarded = true};
static constexpr Currency LegoLandMoney{.prop = ePropId::LegoLandMoney, .guarded = true, .below = "SetLegoLandMoney Error!", .isBig = true, .sound = true, .tips = true};
static constexpr Currency LegoLandDice{.prop = ePropId::LegoLandDice, .guarded = true, .saves = true};
static constexpr Currency LegoLandBlocks{.prop = ePropId::LegoLandBlocks, .guarded = true, .tips = true, .saves = true};
static constexpr Currency LegoLandBattery{.prop = ePropId::LegoLandBattery, .guarded = true, .below = ""};
static constexpr Currency NetFishPearl{.prop = ePropId::NetFishPearl, .guarded = true, .below = "Set NetFishPearl Error!", .saves = true};
static constexpr Currency NetFishTicket{.prop = ePropId::NetFishTicket, .guarded = true, .saves = true};

void PlayerModel::Tell(const Currency& currency, bool needAnim) {
    if (currency.saves) Save();
    if (currency.sound) PlaySound("getMoney");
    if (!currency.isBig || needAnim) EvtDispatcher::Trigger(Events::OnCurrencyChange, {currency.prop, needAnim});
    else EvtDispatcher::Trigger(Events::OnMainMoneyChange);
    if (currency.tips) InspectCanUnlockTip();
}

void PlayerModel::SetBig(const Currency& currency, BigInteger value, bool needAnim, const std::function<void(const BigInteger&)>& store) {
    if (currency.guarded && DataStatic::isSceneChange()) return;
    if (currency.below && value < NumberUtils::BigZero) {
        DebugLog("{}", currency.below);
        value = 0;
    }
    store(value);
    Tell(currency, needAnim);
}

void PlayerModel::SetWhole(const Currency& currency, int value, bool needAnim, int& balance) {
    if (currency.guarded && DataStatic::isSceneChange()) return;
    if (currency.below && value < 0) {
        if (*currency.below) DebugLog("{}{}", currency.below, value);
        value = 0;
    }
    balance = value;
    Tell(currency, needAnim);
}

// ---------------------------------------------------------------- main game
BigInteger PlayerModel::GetMoney() { return GetCurrentNormalChapter()->GetMoney(); }
void PlayerModel::SetMoney(BigInteger value, bool needAnim) {
    SetBig(Coins, std::move(value), needAnim, [&](const BigInteger& money) {
        BigInteger gain = money - GetMoney();
        if (gain.Sign() > 0) Ask<ISailing>().GetMoney(gain);
        GetCurrentNormalChapter()->SetMoney(money, needAnim);
    });
}

void PlayerModel::SetGem(int value, bool needTween, const std::string&, bool) {
    if (info->gem >= value) {
        Ask<IPiggyBank>().AddDiamondCost(info->gem - value);
        Ask<ISailing>().CostDiamonds(info->gem - value);
        needTween = false;
    }
    if (value < 0) Log::Error("Set Gem Error!");
    info->SetGem(value);
    Save();
    EvtDispatcher::Trigger(Events::OnCurrencyChange, {ePropId::Gem, needTween});
}

void PlayerModel::SetStar(int value, bool needTween, const std::string&) {
    value = std::max(value, 0);
    bool isGain = value > std::exchange(info->star, value);
    Ask<IBadges>().InspectManager();
    EvtDispatcher::Trigger(Events::OnCurrencyChange, {ePropId::Star, needTween && isGain});
}

void PlayerModel::SetConstructionPoints(BigInteger cPoint, bool needAnim) {
    SetBig(Points, std::move(cPoint), needAnim, [&](const BigInteger& points) {
        BigInteger gain = points - GetConstructionPoints();
        if (gain.Sign() > 0) Ask<ISailing>().GetConstructionCoin(gain);
        info->SetConstructionPoints(points);
        Ask<IBadges>().InspectTown();
    });
}

// ---------------------------------------------------------------- event worlds
BigInteger PlayerModel::GetAquariumMoney() const { return NumberUtils::ParseBigInteger(info->aquariumInfo.aquariumMoney); }
void PlayerModel::SetAquariumMoney(const BigInteger& value, bool needAnim) {
    SetBig(AquariumMoney, value, needAnim, [&](const BigInteger& money) {
        info->aquariumInfo.aquariumMoney = NumberUtils::ToInvariantString(money);
        Ask<IAquarium>().BalanceChanged(ePropId::AquariumMoney);
    });
}
void PlayerModel::SetAquariumCrystal(int value, bool needAnim) { SetWhole(AquariumCrystal, value, needAnim, info->aquariumInfo.aquariumCrystal); }
void PlayerModel::SetAquariumDice(int value, bool needAnim) { SetWhole(AquariumDice, value, needAnim, info->aquariumInfo.numberOfThrows); }

BigInteger PlayerModel::GetTownMoney() const { return NumberUtils::ParseBigInteger(info->TownMoney); }
void PlayerModel::SetTownMoney(const BigInteger& money, bool needAnim) {
    SetBig(TownMoney, money, needAnim, [&](const BigInteger& value) { info->TownMoney = NumberUtils::ToInvariantString(value); });
}

BigInteger PlayerModel::GetChristmasMoney() const { return NumberUtils::ParseBigInteger(info->christmasInfo.money); }
void PlayerModel::SetChristmasMoney(BigInteger value, bool needAnim) {
    SetBig(ChristmasMoney, std::move(value), needAnim, [&](const BigInteger& money) {
        BigInteger gain = money - GetChristmasMoney();
        if (gain.Sign() > 0) Ask<IChristmas>().OnGetMoney(gain);
        info->christmasInfo.money = NumberUtils::ToInvariantString(money);
    });
}
// From wherever they come: the icon that they fly to is found by whoever shows it.
void PlayerModel::SetChristmasVoucher(int value, bool needAnim) {
    SetWhole(ChristmasVoucher, value, needAnim, info->christmasInfo.voucher);
    Ask<IBadges>().InspectChristmas();
}

BigInteger PlayerModel::GetLegoLandMoney() const { return NumberUtils::ParseBigInteger(info->legoLandInfo.legoLandMoney); }
void PlayerModel::SetLegoLandMoney(const BigInteger& value, bool needAnim) {
    SetBig(LegoLandMoney, value, needAnim, [&](const BigInteger& money) {
        if (money == GetLegoLandMoney()) return;
        info->legoLandInfo.legoLandMoney = NumberUtils::ToInvariantString(money);
        Ask<ILegoLand>().BalanceChanged(ePropId::LegoLandMoney);
    });
}
void PlayerModel::SetLegoLandDice(int value, bool needAnim) {
    SetWhole(LegoLandDice, value, needAnim, info->legoLandInfo.numberOfThrows);
    Ask<ILegoLand>().BalanceChanged(ePropId::LegoLandDice);
}
void PlayerModel::SetLegoLandBlocks(int value, bool needAnim) {
    SetWhole(LegoLandBlocks, value, needAnim, info->legoLandInfo.legoBlock);
    Ask<ILegoLand>().BalanceChanged(ePropId::LegoLandBlocks);
}
void PlayerModel::SetLegoLandBattery(int value, bool needAnim) { SetWhole(LegoLandBattery, value, needAnim, info->legoLandInfo.legoBattery); }

void PlayerModel::SetNetFishPearl(int value, bool needAnim) {
    // Without animation the panels only refresh.
    if (needAnim) return SetWhole(NetFishPearl, value, true, info->netFishInfo.pearl);
    if (DataStatic::isSceneChange()) return;
    if (value < 0) DebugLog("{}{}", NetFishPearl.below, value);
    info->netFishInfo.pearl = std::max(value, 0);
    Save();
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}
void PlayerModel::SetNetFishTicket(int value, bool needAnim) { SetWhole(NetFishTicket, value, needAnim, info->netFishInfo.ticket); }

// ---------------------------------------------------------------- costs
bool PlayerModel::HasEnoughRes(const CostRes& res) {
    return res.GetRes(eRes::Gem) <= BigInteger(GetGem()) && res.GetRes(eRes::Money) <= GetMoney() && res.GetRes(eRes::Star) <= BigInteger(GetStar()) &&
           res.GetRes(eRes::ConstructionPoints) <= GetConstructionPoints() && res.GetRes(eRes::AquariumCrystal) <= BigInteger(GetAquariumCrystal()) &&
           res.GetRes(eRes::LegoLandBattery) <= BigInteger(GetLegoLandBattery());
}

void PlayerModel::ReduceRes(const CostRes& res) {
    auto cost = [&](eRes kind) { return res.GetRes(kind); };
    if (cost(eRes::Money).Sign() > 0) SetMoney(GetMoney() - cost(eRes::Money), false);
    if (cost(eRes::Gem).Sign() > 0) SetGem(GetGem() - cost(eRes::Gem).ToInt());
    if (cost(eRes::Star).Sign() > 0) SetStar(GetStar() - cost(eRes::Star).ToInt());
    if (cost(eRes::AquariumCrystal).Sign() > 0) SetAquariumCrystal(GetAquariumCrystal() - cost(eRes::AquariumCrystal).ToInt(), false);
    if (cost(eRes::LegoLandBattery).Sign() > 0) SetLegoLandBattery(GetLegoLandBattery() - cost(eRes::LegoLandBattery).ToInt(), false);
    Save();
}

// One build counted crystals wrongly; who played it gets some back, once.
void PlayerModel::CheckAquariumCrystal() {
    constexpr int faultyBuild = 10812;
    if (GetAquariumCrystal() < 0) SetAquariumCrystal(0, false);
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetInstallGameDate() >= DateTime(2024, 2, 23) || !Ask<IAquarium>().IsOpened()) record.SetIsHaveAquariumCrystalError(true);
    if (record.GetIsHaveAquariumCrystalError() || AppStatic().AppVersionCode != faultyBuild) return;
    auto compensate = [] {
        Ask<IAnalytics>().EventOfDay(Const::Compensation_AquariumCrystal_1);
        DataStatic::playerRecord()->SetIsHaveAquariumCrystalError(true);
        Ask<IPanels>().OpenCompensation(BugCompensateType::AquariumCrystalBug);
    };
    if (Ask<IPanels>().IsOfflinePanelOpen()) Ask<IPanels>().AfterOfflinePanel(compensate);
    else compensate();
}

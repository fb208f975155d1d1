// The player's balances: reading, changing, comparing with prices and paying.
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/records/EventInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "models/Currency.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Sounds.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IAquarium.h"
#include "models/interfaces/ILegoLand.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/IPiggyBank.h"
#include "models/interfaces/ISailing.h"

static void NotifyAquarium(ePropId prop, const BigInteger& before) { Service<IAquarium>().BalanceChanged(prop, before); }
static void NotifyLegoLand(ePropId prop, const BigInteger& before) { Service<ILegoLand>().BalanceChanged(prop, before); }

namespace {
struct LastCoinSound {
    double time = -1000;  // real time in seconds
};
}  // namespace

using P = ePropId;
static constexpr auto Refresh = Events::OnMainMoneyChange;
static constexpr Currency Coins{.prop = P::Money, .guarded = true, .below = "Set Money Error!", .plain = Refresh, .sound = true, .unlocks = true};
static constexpr Currency Gems{.prop = P::Gem, .saves = true};
static constexpr Currency Stars{.prop = P::Star, .below = ""};
static constexpr Currency Points{.prop = P::ConstructionPoints, .below = "Set cPoint Error!", .plain = Refresh};
static constexpr Currency AquariumMoney{
    .prop = P::AquariumMoney, .guarded = true, .below = "Set AquariumMoney Error!", .plain = Refresh, .stored = NotifyAquarium, .sound = true};
static constexpr Currency AquariumCrystal{.prop = P::AquariumCrystal, .guarded = true, .below = "", .stored = NotifyAquarium};
static constexpr Currency AquariumDice{.prop = P::AquariumDice, .guarded = true, .stored = NotifyAquarium};
static constexpr Currency TownMoney{.prop = P::TownMoney, .plain = Refresh};
static constexpr Currency ChristmasMoney{
    .prop = P::ChristmasMoney, .guarded = true, .below = "SetChristmasMoney Error!", .plain = Refresh, .sound = true, .unlocks = true};
static constexpr Currency LegoLandMoney{
    .prop = P::LegoLandMoney, .guarded = true, .below = "SetLegoLandMoney Error!", .plain = Refresh, .stored = NotifyLegoLand, .sound = true, .unlocks = true};
static constexpr Currency LegoLandDice{.prop = P::LegoLandDice, .guarded = true, .stored = NotifyLegoLand, .saves = true};
static constexpr Currency LegoLandBlocks{.prop = P::LegoLandBlocks, .guarded = true, .stored = NotifyLegoLand, .unlocks = true, .saves = true};
static constexpr Currency LegoLandBattery{.prop = P::LegoLandBattery, .guarded = true, .below = "", .stored = NotifyLegoLand};
static constexpr Currency NetFishPearl{
    .prop = P::NetFishPearl, .guarded = true, .below = "Set NetFishPearl Error!", .plain = Events::OnUpdateUI, .saves = true};
static constexpr Currency NetFishTicket{.prop = P::NetFishTicket, .guarded = true, .saves = true};

// Plays the sound of coins. Gains without an animation play it at most every three seconds.
static void PlayCoins(bool hasNoAnimation) {
    constexpr double Rest = 3;
    double& last = Context::Of<LastCoinSound>().time;
    if (hasNoAnimation && Clock::RealNow() < last + Rest) return;
    if (hasNoAnimation) last = Clock::RealNow();
    PlayCoinSound();
}

void PlayerModel::SetBig(const Currency& currency, BigInteger value, bool needAnim, std::string& digits,
                         const std::function<void(const BigInteger&)>& gained) {
    if (currency.guarded && DataStatic::isSceneChange()) return;
    if (currency.below && value.Sign() < 0) {
        DebugLog("{}", currency.below);
        value = 0;
    }
    BigInteger before = NumberUtils::ParseBigInteger(digits);
    bool isGain = value > before;
    if (gained && isGain) gained(value - before);
    digits = NumberUtils::ToInvariantString(value);
    if (currency.sound) PlayCoins(isGain && !needAnim);
    Notify(currency, before, needAnim);
}

void PlayerModel::SetWhole(const Currency& currency, int value, bool needAnim, int& balance) {
    if (currency.guarded && DataStatic::isSceneChange()) return;
    if (currency.below && value < 0) {
        if (*currency.below) DebugLog("{}{}", currency.below, value);
        value = 0;
    }
    int before = std::exchange(balance, value);
    Notify(currency, before, needAnim);
}

void PlayerModel::Notify(const Currency& currency, const BigInteger& before, bool needAnim) {
    if (currency.stored) currency.stored(currency.prop, before);
    if (currency.saves) Save();
    if (currency.plain && !needAnim) EvtDispatcher::Trigger(*currency.plain);
    else EvtDispatcher::Trigger(Events::OnCurrencyChange, {currency.prop, needAnim, before});
    if (currency.unlocks) InspectCanUnlockTip();
}

// ---------------------------------------------------------------- harbour
BigInteger PlayerModel::GetCoins(GameType world) { return world == GameType::Christmas ? GetChristmasMoney() : GetMoney(); }
void PlayerModel::AddCoins(GameType world, const BigInteger& gain, bool needAnim) {
    if (world == GameType::Christmas) SetChristmasMoney(GetChristmasMoney() + gain, needAnim);
    else SetMoney(GetMoney() + gain, needAnim);
}
BigInteger PlayerModel::GetMoney() { return GetCurrentNormalChapter()->GetMoney(); }
void PlayerModel::SetMoney(BigInteger value, bool needAnim) {
    SetBig(Coins, std::move(value), needAnim, GetCurrentNormalChapter()->GetChapterInfo().money, [](const BigInteger& gain) {
        try {
            Service<ISailing>().GetMoney(gain);
        } catch (const std::exception& e) {  // the player still gets the coins
            DebugLog("<color=red>SetMoney Error : {}</color>", e.what());
        }
    });
}

void PlayerModel::SetGem(int value, bool needTween, const std::string&, bool) {
    bool isGain = value > info->gem;
    if (!isGain) {
        Service<IPiggyBank>().AddDiamondCost(info->gem - value);
        Service<ISailing>().CostDiamonds(info->gem - value);
    }
    if (value < 0) Log::Error("Set Gem Error!");
    SetWhole(Gems, std::max(value, 0), needTween && isGain, info->gem);
}
void PlayerModel::SetStar(int value, bool needTween, const std::string&) { SetWhole(Stars, value, needTween && value > info->star, info->star); }
void PlayerModel::SetConstructionPoints(BigInteger cPoint, bool needAnim) {
    SetBig(Points, std::move(cPoint), needAnim, info->CPoints, [](const BigInteger& gain) { Service<ISailing>().GetConstructionCoin(gain); });
}

// ---------------------------------------------------------------- event worlds
BigInteger PlayerModel::GetAquariumMoney() const { return NumberUtils::ParseBigInteger(info->aquariumInfo->aquariumMoney); }
void PlayerModel::SetAquariumMoney(const BigInteger& value, bool needAnim) { SetBig(AquariumMoney, value, needAnim, info->aquariumInfo->aquariumMoney); }
void PlayerModel::SetAquariumCrystal(int value, bool needAnim) { SetWhole(AquariumCrystal, value, needAnim, info->aquariumInfo->aquariumCrystal); }
void PlayerModel::SetAquariumDice(int value, bool needAnim) { SetWhole(AquariumDice, value, needAnim, info->aquariumInfo->numberOfThrows); }

BigInteger PlayerModel::GetTownMoney() const { return NumberUtils::ParseBigInteger(info->TownMoney); }
void PlayerModel::SetTownMoney(const BigInteger& money, bool needAnim) { SetBig(TownMoney, money, needAnim, info->TownMoney); }

BigInteger PlayerModel::GetChristmasMoney() const { return NumberUtils::ParseBigInteger(info->christmasInfo->money); }
void PlayerModel::SetChristmasMoney(BigInteger value, bool needAnim) {
    SetBig(ChristmasMoney, std::move(value), needAnim, info->christmasInfo->money, [](const BigInteger& gain) { Service<IChristmas>().OnGetMoney(gain); });
}
void PlayerModel::SetChristmasVoucher(int value, bool needAnim) {
    if (DataStatic::isSceneChange()) return;
    info->christmasInfo->voucher = value;
    EvtDispatcher::Trigger(Events::OnCurrencyChange, {P::ChristmasVoucher, needAnim});
}

BigInteger PlayerModel::GetLegoLandMoney() const { return NumberUtils::ParseBigInteger(info->legoLandInfo->legoLandMoney); }
void PlayerModel::SetLegoLandMoney(const BigInteger& value, bool needAnim) { SetBig(LegoLandMoney, value, needAnim, info->legoLandInfo->legoLandMoney); }
void PlayerModel::SetLegoLandDice(int value, bool needAnim) { SetWhole(LegoLandDice, value, needAnim, info->legoLandInfo->numberOfThrows); }
void PlayerModel::SetLegoLandBlocks(int value, bool needAnim) { SetWhole(LegoLandBlocks, value, needAnim, info->legoLandInfo->legoBlock); }
void PlayerModel::SetLegoLandBattery(int value, bool needAnim) { SetWhole(LegoLandBattery, value, needAnim, info->legoLandInfo->legoBattery); }

void PlayerModel::SetNetFishPearl(int value, bool needAnim) { SetWhole(NetFishPearl, value, needAnim, info->netFishInfo->pearl); }
void PlayerModel::SetNetFishTicket(int value, bool needAnim) { SetWhole(NetFishTicket, value, needAnim, info->netFishInfo->ticket); }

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

// One build counted crystals wrongly. Its players get a compensation once, if they installed the game before 23 February 2024 and the
// aquarium is open.
void PlayerModel::CheckAquariumCrystal() {
    constexpr int faultyBuild = 10812;
    if (GetAquariumCrystal() < 0) SetAquariumCrystal(0, false);
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetInstallGameDate() >= DateTime(2024, 2, 23) || !Service<IAquarium>().IsOpened()) record.SetIsHaveAquariumCrystalError(true);
    if (record.GetIsHaveAquariumCrystalError() || AppStatic().AppVersionCode != faultyBuild) return;
    auto compensate = [] {
        Service<IAnalytics>().EventOfDay(Const::Compensation_AquariumCrystal_1);
        DataStatic::playerRecord()->SetIsHaveAquariumCrystalError(true);
        Service<IPanels>().OpenCompensation(BugCompensateType::AquariumCrystalBug);
    };
    if (Service<IPanels>().IsOfflinePanelOpen()) Service<IPanels>().AfterOfflinePanel(compensate);
    else compensate();
}

int PlayerModel::GetGem() const { return info->gem; }
int PlayerModel::GetStar() const { return info->star; }
BigInteger PlayerModel::GetConstructionPoints() const { return info->GetConstructionPoints(); }
int PlayerModel::GetAquariumCrystal() const { return info->aquariumInfo->aquariumCrystal; }
int PlayerModel::GetAquariumDice() const { return info->aquariumInfo->numberOfThrows; }
int PlayerModel::GetChristmasVoucher() const { return info->christmasInfo->voucher; }
int PlayerModel::GetLegoLandDice() const { return info->legoLandInfo->numberOfThrows; }
int PlayerModel::GetLegoLandBlocks() const { return info->legoLandInfo->legoBlock; }
int PlayerModel::GetLegoLandBattery() const { return info->legoLandInfo->legoBattery; }
int PlayerModel::GetNetFishPearl() const { return info->netFishInfo->pearl; }
int PlayerModel::GetNetFishTicket() const { return info->netFishInfo->ticket; }

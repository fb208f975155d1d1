// All balances of the player's model: which events they send, which of them ignore changes while a world is being left, and which can't be negative.
#include "TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "data/records/AquariumInfo.h"
#include "data/records/PlayerInfo.h"
#include "models/interfaces/IAquarium.h"
#include "models/interfaces/IChristmas.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/ISailing.h"

namespace {
struct Hearer : Tracked {
    Hearer() {
        EvtDispatcher::AddListener(Events::OnCurrencyChange, {this, &Hearer::Currency});
        EvtDispatcher::AddListener(Events::OnMainMoneyChange, {this, [this](const EventArgs&) { heard += "plain"; }});
        EvtDispatcher::AddListener(Events::OnUpdateUI, {this, [this](const EventArgs&) { heard += "panels"; }});
    }
    void Currency(const EventArgs& args) {
        heard += fmt::format("{}{}", args.Get<int>(0), args.Get<bool>(1) ? "!" : "");
    }
    std::string Heard() { return std::exchange(heard, {}); }
    std::string heard;
};
}  // namespace

TEST_F(PlayerTest, EachBalanceReportsItsChanges) {
    Start();
    PlayerModel& p = player();
    Hearer hearer;
    struct {
        std::function<void(int, bool)> set;
        std::function<BigInteger()> get;
        const char *plain, *animated;
        bool isKeptOut;  // changes are ignored while a world is being left
        int belowZero;   // the balance after setting it to -3
    } cases[] = {
        {[&](int n, bool a) { p.SetMoney(n, a); }, [&] { return p.GetMoney(); }, "plain", "1!", true, 0},
        {[&](int n, bool a) { p.SetStar(n, a); }, [&] { return p.GetStar(); }, "2", "2!", false, 0},
        {[&](int n, bool a) { p.SetGem(n, a); }, [&] { return p.GetGem(); }, "3", "3!", false, 0},
        {[&](int n, bool a) { p.SetConstructionPoints(n, a); }, [&] { return p.GetConstructionPoints(); }, "plain", "15!", false, 0},
        {[&](int n, bool a) { p.SetTownMoney(n, a); }, [&] { return p.GetTownMoney(); }, "plain", "3001!", false, 0},
        {[&](int n, bool a) { p.SetAquariumMoney(n, a); }, [&] { return p.GetAquariumMoney(); }, "plain", "4001!", true, 0},
        {[&](int n, bool a) { p.SetAquariumCrystal(n, a); }, [&] { return p.GetAquariumCrystal(); }, "4002", "4002!", true, 0},
        {[&](int n, bool a) { p.SetAquariumDice(n, a); }, [&] { return p.GetAquariumDice(); }, "4003", "4003!", true, -3},
        {[&](int n, bool a) { p.SetChristmasMoney(n, a); }, [&] { return p.GetChristmasMoney(); }, "plain", "5001!", true, 0},
        {[&](int n, bool a) { p.SetChristmasVoucher(n, a); }, [&] { return p.GetChristmasVoucher(); }, "5007", "5007!", true, -3},
        {[&](int n, bool a) { p.SetLegoLandMoney(n, a); }, [&] { return p.GetLegoLandMoney(); }, "plain", "6001!", true, 0},
        {[&](int n, bool a) { p.SetLegoLandBattery(n, a); }, [&] { return p.GetLegoLandBattery(); }, "6002", "6002!", true, 0},
        {[&](int n, bool a) { p.SetLegoLandDice(n, a); }, [&] { return p.GetLegoLandDice(); }, "6003", "6003!", true, -3},
        {[&](int n, bool a) { p.SetLegoLandBlocks(n, a); }, [&] { return p.GetLegoLandBlocks(); }, "6006", "6006!", true, -3},
        {[&](int n, bool a) { p.SetNetFishPearl(n, a); }, [&] { return p.GetNetFishPearl(); }, "panels", "7002!", true, 0},
        {[&](int n, bool a) { p.SetNetFishTicket(n, a); }, [&] { return p.GetNetFishTicket(); }, "7006", "7006!", true, -3},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.animated);
        c.set(50, false);
        EXPECT_EQ(hearer.Heard(), c.plain);
        c.set(70, true);
        EXPECT_EQ(hearer.Heard(), c.animated);
        DataStatic::isSceneChange() = true;
        c.set(90, false);
        EXPECT_EQ(c.get(), BigInteger(c.isKeptOut ? 70 : 90));
        EXPECT_EQ(hearer.Heard(), c.isKeptOut ? "" : c.plain);
        DataStatic::isSceneChange() = false;
        c.set(-3, false);
        EXPECT_EQ(c.get(), BigInteger(c.belowZero));
        hearer.Heard();
    }
}

TEST_F(PlayerTest, ChristmasVouchersOpenNoRewardPanel) {
    Start();
    Hearer hearer;
    struct : IPanels {
        bool isOpen = false;
        void ShowProps(const std::vector<PropInfo>&, const std::string&) override { isOpen = true; }
    } panels;
    SetService<IPanels>(&panels);
    player().AddProp(PropInfo::GetNew("5007_3"), true);
    EXPECT_EQ(player().GetChristmasVoucher(), 3);
    EXPECT_EQ(hearer.Heard(), "5007!");
    EXPECT_FALSE(panels.isOpen);
}

TEST_F(PlayerTest, GainsAreReportedAndKeptIfTheReportFails) {
    Start();
    struct : ISailing {
        std::string heard;
        bool fails = false;
        void GetMoney(const BigInteger& gain) override {
            if (fails) throw std::runtime_error("missions");
            heard += "coins " + gain.ToString() + ", ";
        }
        void GetConstructionCoin(const BigInteger& gain) override { heard += "points " + gain.ToString() + ", "; }
        void CostDiamonds(int gems) override { heard += fmt::format("spent {}, ", gems); }
    } sailing;
    SetService<ISailing>(&sailing);
    player().SetMoney(1250, false);  // the chapter began with 1000 coins
    player().SetMoney(1100, false);
    player().SetConstructionPoints(4, false);
    player().SetGem(25);
    player().SetGem(25);
    player().SetGem(5);
    EXPECT_EQ(sailing.heard, "coins 250, points 4, spent 0, spent 20, ");
    sailing.fails = true;
    player().SetMoney(3000, false);
    EXPECT_EQ(player().GetMoney(), BigInteger(3000));
}

TEST_F(PlayerTest, NegativeBalancesAreRepairedAndCompensatedOnce) {
    Start();
    struct : IPanels {
        std::vector<BugCompensateType> opened;
        void OpenCompensation(BugCompensateType type) override { opened.push_back(type); }
    } panels;
    struct : IAquarium {
        bool IsOpened() override { return true; }
    } aquarium;
    SetService<IPanels>(&panels);
    SetService<IAquarium>(&aquarium);
    machine().SetUnlocked(true);
    BigInteger repaired = player().GetAllMachineIncomePerMin() + BigInteger(2000);
    for (int round = 0; round < 2; ++round) {
        DataStatic::isSceneChange() = true;  // the game calls CheckAllMoney() while the world is still changing
        player().GetCurrentNormalChapter()->GetChapterInfo().money = "-5";
        player().Info().gem = -7;
        player().CheckAllMoney();
        EXPECT_EQ(player().GetMoney(), repaired);
        EXPECT_EQ(player().GetGem(), 0);
        DataStatic::isSceneChange() = false;
    }
    EXPECT_EQ(panels.opened, std::vector<BugCompensateType>{BugCompensateType::MoneyBug});

    // Crystals: only players of the faulty build who installed the game before 23 February 2024 get a compensation.
    PlayerRecordInfo& record = *DataStatic::GetRecordInfo();
    panels.opened.clear();
    record.installGameDate = "2024-02-22 23:59:59";
    player().CheckAquariumCrystal();
    EXPECT_TRUE(panels.opened.empty()) << "another build";
    AppStatic().AppVersionCode = 10812;
    for (int round = 0; round < 2; ++round) {
        player().Info().aquariumInfo->aquariumCrystal = -4;
        player().CheckAquariumCrystal();
        EXPECT_EQ(player().GetAquariumCrystal(), 0);
    }
    EXPECT_EQ(panels.opened, std::vector<BugCompensateType>{BugCompensateType::AquariumCrystalBug});
    record.IsHaveAquariumCrystalError = false;
    record.installGameDate = "2024-02-23 00:00:00";
    player().CheckAquariumCrystal();
    EXPECT_EQ(panels.opened.size(), 1u);
}

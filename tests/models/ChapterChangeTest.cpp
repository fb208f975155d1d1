// Changing to the next chapter and to other worlds, bubbles above what can be unlocked, managers' cards by chapter, and reports of
// managers' upgrades.
#include "TestPlayer.h"
#include "Witness.h"
#include "data/tables/Const.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/IWorlds.h"

namespace {
using Lines = std::vector<std::string>;

class ChapterChangeTest : public PlayerTest {
protected:
    struct Worlds : IWorlds {
        Witness& w;
        explicit Worlds(Witness& w) : w(w) {}
        void ReleaseCrates() override { w.Hear("crates"); }
        void LeaveChapter() override { w.Hear("orders"); }
        GameObject* MachineObject(GameType, int) override { return thing; }
        GameObject* MarketMoneyObject() override { return thing; }
        GameObject* thing = GameObject::Create("Thing");
    };
    struct Badges : IBadges {
        Witness& w;
        explicit Badges(Witness& w) : w(w) {}
        void ResetData() override { w.Hear("badges"); }
    };
    struct Panels : IPanels {
        Witness& w;
        explicit Panels(Witness& w) : w(w) {}
        void OpenSceneChange(const std::string& title, const std::string& picture, const std::string&) override { w.Hear(title + " " + picture); }
    };
    void Begin(std::shared_ptr<DataSources> tables = Tables()) {
        Start(std::move(tables));
        SetService<IWorlds>(&worlds);
        SetService<IBadges>(&badges);
        SetService<IPanels>(&panels);
    }
    // Ids of the machines above which a bubble appears, or Const::MarketMoneyFullTip for the market.
    std::vector<int> Tips() {
        struct : Tracked {
            std::vector<int> ids;
        } shown;
        auto show = [&](const EventArgs& args) { shown.ids.push_back(args.Get<BubbleInfo*>(0)->SId); };
        EvtDispatcher::AddListener(Events::OnAddUnlockTipBubble, {&shown, show});
        player().InspectCanUnlockTip();
        return shown.ids;
    }
    Witness witness;
    Worlds worlds{witness};
    Badges badges{witness};
    Panels panels{witness};
};
}  // namespace

TEST_F(ChapterChangeTest, LeavesAWorldInTheRightOrder) {
    Begin();
    witness.Listen(Events::OnSceneChange, "scene");
    player().ChangeChapter(GameType::Normal, 0);
    EXPECT_EQ(witness.Heard(), (Lines{"crates", "scene", "badges", "orders", "SceneChangePanel/name_Normal Map/map_1"}));
    EXPECT_TRUE(DataStatic::isSceneChange());
    struct {
        GameType world;
        int id;
        const char* panel;
    } cases[] = {{GameType::Town, 3, "SceneChangePanel/name_Town Map/map_town_3"},
                 {GameType::Aquarium, 1, "SceneChangePanel/name_Aquarium Map/map_aquarium_01"},
                 {GameType::Christmas, 2, "SceneChangePanel/name_Christmas Map/map_christmas"},
                 {GameType::LegoLand, 4, "SceneChangePanel/name_LegoLand Map/map_legoLand"},
                 {GameType::NetFish, 5, "SceneChangePanel/name_NetFish Map/map_netFish"}};
    for (auto& c : cases) {
        player().ChangeChapter(c.world, c.id);
        EXPECT_EQ(witness.Heard().back(), c.panel);
        EXPECT_EQ(AppStatic().GameType, c.world);
        EXPECT_EQ(AppStatic().TownId, c.id);
    }
}

TEST_F(ChapterChangeTest, ContinuesAfterFailedSteps) {
    Begin();
    struct : IWorlds {
        void ReleaseCrates() override { throw std::runtime_error("no crates"); }
        void LeaveChapter() override { throw std::runtime_error("no orders"); }
    } broken;
    SetService<IWorlds>(&broken);
    player().ChangeChapter(GameType::Town, 3);
    EXPECT_EQ(witness.Heard(), (Lines{"badges", "SceneChangePanel/name_Town Map/map_town_3"}));
    EXPECT_EQ(Log::Find("no crates").size() + Log::Find("no orders").size(), 2u);
}

TEST_F(ChapterChangeTest, KeepsWhatIsUnlockedInTheNextChapter) {
    Begin();
    player().GetWharfById(2)->SetUnlock(true);
    player().GetMarketModel()->GetInfo().selfProgress = BuildProgress::Unlock;
    DataStatic::playerRecord()->SetIsCantEnterChapterBag(true);
    player().ChangeChapter();
    player().OnWorldReady();
    EXPECT_EQ(witness.Heard(), (Lines{"crates", "badges", "orders", "count UnLock Map 2", "LVL_Unlock_Chapter {\"ChapterId\":\"1\",\"GameTime\":0}"}));
    EXPECT_EQ(player().GetCurrentNormalChapter()->GetId(), 0);
    EXPECT_TRUE(machine(1).IsUnlocked());
    EXPECT_TRUE(player().GetWharfById(2)->IsUnlock());
    EXPECT_FALSE(player().GetWharfById(3)->IsUnlock());
    EXPECT_EQ(player().GetMarketModel()->GetBuildProgress(), BuildProgress::Unlock);
    EXPECT_EQ(player().GetMoney(), BigInteger(1000));
    EXPECT_FALSE(DataStatic::playerRecord()->GetIsCantEnterChapterBag());
    for (int i = 0; i < 4; ++i) player().ChangeChapter();
    EXPECT_EQ(player().GetCurrentNormalChapter()->GetId(), 2) << "the last chapter stays the current one";
}

TEST_F(ChapterChangeTest, ShowsOneBubbleForWhatCanBeUnlocked) {
    Begin();
    using Ids = std::vector<int>;
    player().SetMoney(99, false);
    EXPECT_EQ(Tips(), Ids{});
    player().SetMoney(100, false);
    EXPECT_EQ(Tips(), Ids{1});
    machine(1).SetUnlocked(true);
    EXPECT_EQ(Tips(), Ids{2});
    machine(2).SetUnlocked(true);
    EXPECT_EQ(Tips(), Ids{}) << "no bubble, because the next line's wharf is closed";
    player().GetWharfById(2)->SetUnlock(true);
    EXPECT_EQ(Tips(), Ids{4});
    player().ChangeChapter();
    player().OnWorldReady();
    machine(2).SetUnlocked(true);
    EXPECT_EQ(Tips(), Ids{3}) << "only the first chapter lacks the third machines";
    MarketInfo& market = player().GetMarketModel()->GetInfo();
    market.selfProgress = BuildProgress::Unlock;
    player().GetMarketModel()->SetMoneySelected(10);
    EXPECT_EQ(Tips(), Ids{Const::MarketMoneyFullTip});
}

TEST_F(ChapterChangeTest, DrawsCardsOnlyForManagersOfTheChapter) {
    Begin();
    auto posts = [&](eManagerType type) {
        std::string text;
        for (ManagerModel* manager : player().GetManagersByType(type))
            if (player().CanDrawnCards(manager)) text += std::to_string(manager->GetId() % 100);
        return text;
    };
    machine(2).SetUnlocked(true);
    EXPECT_EQ(posts(eManagerType::Machiem), "2");
    using M = eManagerType;
    struct {
        M type;
        const char* drawn[3];
    } cases[] = {{M::Ship, {"1", "1", "1"}},
                 {M::Selling, {"1", "1", "1"}},
                 {M::Carry, {"123", "123", "123"}},
                 {M::Click, {"", "", ""}},
                 {M::MarketCarry, {"", "123", "123"}},
                 {M::MarketSelling, {"1", "12", "123"}},
                 {M::RestaurantWaiter, {"", "", "123"}},
                 {M::RestaurantCarry, {"", "", "123"}},
                 {M::SailingCaptain, {"123", "123", "123"}},
                 {M::Town, {"", "", ""}},
                 {M::NetFishLines, {"", "", ""}}};
    for (int chapter = 0; chapter < 3; ++chapter) {
        if (chapter == 2) player().GetCurrentNormalChapter()->GetChapterInfo().restaurantInfo->buildProgress = BuildProgress::Unlock;
        if (chapter > 0) {
            player().ChangeChapter();
            player().OnWorldReady();
        }
        for (auto& c : cases) EXPECT_EQ(posts(c.type), c.drawn[chapter]) << EnumName(c.type) << " in " << chapter;
    }
}

TEST_F(ChapterChangeTest, AManagersUpgradeIsReported) {
    Begin();
    witness.Listen(Events::ShowUnlockManger, "show");
    witness.Listen(Events::RefreshWarehouseCapacity, "warehouse");
    player().SetStar(100);
    player().SetAquariumCrystal(100, false);
    auto raise = [&](int id) {
        player().GetManagerById(id)->SetUnusedCardNum(50);
        witness.Heard();
        player().ManagerLevelUp(id);
        Lines heard = witness.Heard();
        std::erase_if(heard, [](const std::string& line) { return line.starts_with("sound") || line.starts_with("sailing"); });
        return heard;
    };
    EXPECT_EQ(raise(801), (Lines{"show 801", "reach UnLock Manager -1: 1"}));
    EXPECT_TRUE(player().GetManagerById(801)->IsAutoOrder());
    EXPECT_EQ(raise(801), Lines{"reach UpGrade Manager 801: 2"});
    EXPECT_EQ(raise(1501), (Lines{"Town_Upgrade_Manager_1501 {\"Lv\":\"Lv_1\"}", "show 1501", "reach UnLock Manager -1: 2"}));
    EXPECT_EQ(raise(1601), (Lines{"Aquarium_Upgrade_Staff_1601 {\"Lv\":\"Lv_1\"}", "show 1601", "reach UnLock Manager -1: 3"}));
    EXPECT_EQ(raise(501), (Lines{"show 501", "reach UnLock Manager -1: 4", "warehouse"}));
    player().GetManagerById(101)->SetLv(10);
    EXPECT_EQ(raise(101), Lines{}) << "a manager at the highest level isn't upgraded";
}

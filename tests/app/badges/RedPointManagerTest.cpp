// The game's badge rules, with a real player and with services whose answers the test sets.
#include "app/badges/RedPointManager.h"

#include "../../models/TestPlayer.h"
#include "app/Game.h"
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/records/CollectionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/NetFishInfo.h"
#include "data/records/PlayerInfo.h"
#include "engine/storage/KeyValueStore.h"
#include "framework/badges/BadgeRule.h"
#include "framework/badges/RedPointHandler.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/UIManager.h"
#include "models/interfaces/ICollectionBook.h"
#include "models/interfaces/IMissions.h"
#include "models/interfaces/INetFish.h"
#include "models/interfaces/ISailing.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITowns.h"
#include "models/interfaces/ITutorials.h"
#include "ui/hud/MainPanel.h"
#include "shop/WorldOffers.h"

struct BadgeRulesTest : PlayerTest {
    CFramework::UIManager ui{nullptr};
    RedPointManager& rules() { return RedPointManager::Inst(); }
    void SetUp() override {
        auto tables = Tables();
        for (ManagerData& manager : tables->m_ManagerData) manager.Name = std::to_string(manager.Id);
        Start(tables);
        Mgr::Managers().uiMgr = &ui;
    }
    // The visible badges among these paths, with a "+" after each that says "new".
    static std::string Lit(std::initializer_list<const char*> paths) {
        std::string lit;
        for (const char* path : paths)
            if (eRedPointType type = CFramework::RedPointHandler::GetNode(path)->type; type != eRedPointType::None)
                lit += fmt::format("{}{} ", path, type == eRedPointType::New ? "+" : "");
        return lit;
    }
};

TEST_F(BadgeRulesTest, FirstManagerWhoCanBeUpgradedHasABadge) {
    auto lit = [&] {
        rules().InspectManager();
        return Lit({"Manager", "Manager/1", "Manager/2", "Manager/501", "Manager/1501"});
    };
    player().SetStar(99);
    machine(1).SetUnlocked(true);
    for (int id : {501, 1501}) player().GetManagerById(id)->SetUnusedCardNum(9);
    EXPECT_EQ(lit(), "");  // managers 501 (taps) and 1501 (town) have no badge in the harbour
    player().GetManagerById(2)->SetUnusedCardNum(9);
    EXPECT_EQ(lit(), "");  // machine 2 isn't built, so its manager has no badge
    for (bool isBuilt : {true, false, true}) {
        machine(2).SetUnlocked(isBuilt);
        EXPECT_EQ(lit(), isBuilt ? "Manager Manager/2 " : "") << "a new chapter begins without the machine";
    }
    player().GetManagerById(1)->SetUnusedCardNum(1);
    EXPECT_EQ(lit(), "Manager Manager/1 Manager/2 ");
    machine(2).SetUnlocked(false);
    EXPECT_EQ(lit(), "Manager Manager/1 ") << "managers after the first one also lose their badge";
    machine(2).SetUnlocked(true);
    for (int id : {1, 2, 2, 2}) player().ManagerLevelUp(id);
    EXPECT_EQ(lit(), "");
    for (int id : {1, 2}) player().GetManagerById(id)->SetUnusedCardNum(99);
    EXPECT_EQ(lit(), "Manager Manager/1 ") << "only the first manager who can be upgraded gets a badge";
    player().SetStar(0);
    EXPECT_EQ(lit(), "") << "an upgrade needs stars, too";
    player().SetStar(99);
    EXPECT_EQ(lit(), "Manager Manager/1 ");
    AppStatic().GameType = GameType::Town;
    EXPECT_EQ(lit(), "Manager Manager/1501 ") << "managers of another world lose their badge";
}

TEST_F(BadgeRulesTest, BadgeDisappearsWithoutEnoughCoins) {
    const BadgeRule broken([] { throw std::runtime_error("on purpose"); });
    const BadgeRule canGrow("Pier/Grow", [] { return DataStatic::player()->GetMoney() >= 5000; });
    auto lit = [&](int money) {
        player().SetMoney(money, false);
        Engine::Run(1.1);
        return Lit({"Pier", "Pier/Grow"});
    };
    EXPECT_EQ(lit(5000), "Pier Pier/Grow ");
    EXPECT_EQ(lit(4999), "");
}

TEST_F(BadgeRulesTest, SavesUpdateTheBadgesOnceAFrame) {
    bool isWaiting = true;
    int asked = 0;
    const BadgeRule gift("Pier/Gift", [&] { ++asked; return isWaiting; });
    Engine::Run(1.1);
    EXPECT_EQ(Lit({"Pier/Gift"}), "Pier/Gift ");
    asked = 0;
    isWaiting = false;
    for (int i = 0; i < 9; ++i) player().Save();
    Engine::Step(0.01);
    EXPECT_EQ(Lit({"Pier/Gift"}), "");
    EXPECT_EQ(asked, 1) << "rules run once a frame, however often the game is saved";
}

TEST_F(BadgeRulesTest, ShopHasABadgeForFreeOffers) {
    struct Shop : IFreeOffers {
        FreeOffer offer, gift;
        FreeOffer FreeGem() override { return offer; }
        FreeOffer FreeChest(GameType world) override { return world == GameType::Normal ? offer : gift; }
        bool CanTownBusinessPartnerFreeChest() override { return true; }
    } shop;
    struct Tutorials : ITutorials {
        bool isFinished = false;
        bool HasFinishShopTutorial() override { return isFinished; }
    } tutorials;
    SetService<IFreeOffers>(&shop);
    SetService<ITutorials>(&tutorials);
    auto lit = [&] {
        rules().InspectShop();
        return Lit({"Shop", "Shop/FreeGem", "Shop/FreeGem1", "Shop/CPoint", "Shop/FreeBox"});
    };
    DateTime now = TimeUtils::GetDateTime();
    shop.offer = {now.AddSeconds(-700), 1, 600, 5};
    EXPECT_EQ(lit(), "");
    tutorials.isFinished = true;
    struct {
        double ago;
        int today, limit;
        bool isFree;
    } cases[] = {{500, 1, 5, false}, {500, 0, 5, true}, {700, 1, 5, true}, {700, 5, 5, false}, {200'000, 5, 5, false}, {700, 0, 0, false}};
    for (auto c : cases) {
        shop.offer = {now.AddSeconds(-c.ago), c.today, 600, c.limit};
        EXPECT_EQ(lit(), c.isFree ? "Shop Shop/FreeGem Shop/FreeGem1 Shop/FreeBox " : "") << c.ago << " " << c.today;
    }
    AppStatic().GameType = GameType::Aquarium;
    shop.gift = {now.AddSeconds(-500), 0, 600, FreeOffer::NoLimit};
    EXPECT_EQ(lit(), "");
    shop.gift.last = now.AddSeconds(-700);
    EXPECT_EQ(lit(), "Shop Shop/FreeBox ");
    shop.gift = {};
    EXPECT_EQ(lit(), "") << "a world without a free gift has no badge";
    AppStatic().GameType = GameType::Town;
    EXPECT_EQ(lit(), "Shop Shop/FreeBox ");
}

TEST_F(BadgeRulesTest, NewProductsAreShownOnceAndBadgeStaysUntilCollected) {
    struct Book : ICollectionBook {
        std::string said;
        bool isTaught = false;
        void ShowNewProduct(GameType, int seafood, int level) override { said += fmt::format("{}.{} ", seafood, level); }
        bool HasFinishTutorial() override { return isTaught; }
        void AddTutorial() override { said += "taught "; }
    } book;
    SetService<ICollectionBook>(&book);
    auto& pages = player().GetAllCollection();
    auto lit = [&] {
        rules().InspectCollection();
        return Lit({"Collection"});
    };
    machine(1).SetUnlocked(true);
    EXPECT_EQ(lit(), "");
    EXPECT_EQ(book.said, "0.1 taught ");
    book.isTaught = true;
    EXPECT_EQ(lit(), "Collection ");
    machine(1).SetIncomeLv(100);
    lit();
    lit();
    EXPECT_EQ(book.said, "0.1 taught 0.2 ");
    pages[0].Collect = {true, false, false};
    EXPECT_EQ(lit(), "Collection ");
    pages[0].Collect = {true, true, false};
    EXPECT_EQ(lit(), "");
}

struct NewInTown : ITutorials {
    bool hasBeenThere = false;
    bool HasFinishTownTutorial() override { return hasBeenThere; }
};

TEST_F(BadgeRulesTest, EachWorldUpdatesItsOwnBadges) {
    struct Features : ITownBuildings, INetFishUpgrades, ISailingRoute, ITopMissions {
        bool canUpgradeHouse = true, canUpgradeNet = false;
        Window window = Window::Reward;
        bool CanUpgradeAny() override { return canUpgradeHouse; }
        BigInteger GetIncome(int town) override { return town == 1 ? 7 : 0; }
        std::vector<Line> Lines() override { return {{3, 3, false}, {1, 3, canUpgradeNet}}; }
        Window State() override { return window; }
        bool IsHaveEventReady() override { return true; }
        bool HaveGetRewardMission() override { return true; }
        bool IsAnyFinished() override { return true; }
    } features;
    NewInTown tutorials;
    SetService<ITutorials>(&tutorials);
    SetService<ITownBuildings>(&features);
    SetService<INetFishUpgrades>(&features);
    SetService<ISailingRoute>(&features);
    SetService<ITopMissions>(&features);
    auto lit = [&](GameType world) {
        AppStatic().GameType = world;
        rules().InspectAll();
        rules().InspectSailingAdventure();
        return Lit({"Mission", "Town", "TTReward", "Christmas", "LegoTokenShow", "LegRevenueBuff", "NetFishMain", "NetFishMain/Unlock", "NetFishUpgrade",
                    "Sailing/Point", "Sailing/Mission"});
    };
    int heard = 0;
    Tracked owner;
    EvtDispatcher::AddListener(Events::OnMissionShowChange, {&owner, [&](const EventArgs& args) { heard = args.Get<int>(0); }});
    NetFishInfo& sea = player().Info().netFishInfo;
    sea.ticket = 0;
    WorldOffers::SetAddNetFishFreeTicket(true);  // today's free ticket was already added
    EXPECT_EQ(lit(GameType::Normal), "Mission Sailing/Point ");
    EXPECT_EQ(heard, 1);
    features.window = ISailingRoute::Window::Opened;
    sea.records = {{4, 1}};  // fish 4 was caught, and its reward is waiting
    EXPECT_EQ(lit(GameType::Normal), "Mission NetFishMain NetFishMain/Unlock Sailing/Mission ");
    sea.fishCollectRewardList = {4};
    EXPECT_EQ(lit(GameType::NetFish), "Mission Sailing/Mission ");
    features.canUpgradeNet = true;
    EXPECT_EQ(lit(GameType::NetFish), "Mission NetFishUpgrade Sailing/Mission ");

    EXPECT_EQ(lit(GameType::Town), "Mission Town NetFishUpgrade Sailing/Mission ");
    features.canUpgradeHouse = false;
    EXPECT_EQ(lit(GameType::Town), "Mission NetFishUpgrade Sailing/Mission ");
    player().Info().legoLandInfo->unlockedTokenList = {2, 3};
    player().Info().legoLandInfo->unlockedNotShowTokenList = {3, 2};
    player().SetChristmasVoucher(1, false);
    EXPECT_EQ(lit(GameType::LegoLand), "Mission LegRevenueBuff NetFishUpgrade Sailing/Mission ");
    player().Info().legoLandInfo->unlockedTokenList = {2, 3, 5};
    EXPECT_EQ(lit(GameType::LegoLand), "Mission LegoTokenShow LegRevenueBuff NetFishUpgrade Sailing/Mission ");
    EXPECT_EQ(lit(GameType::Christmas), "Mission Christmas LegoTokenShow LegRevenueBuff NetFishUpgrade Sailing/Mission ");
}

TEST_F(BadgeRulesTest, TownIncomeHasABadgeOnceTheTownIsOpen) {
    struct Town : ITownBuildings {
        BigInteger GetIncome(int) override { return 7; }
    } town;
    SetService<ITownBuildings>(&town);
    NewInTown tutorials;
    SetService<ITutorials>(&tutorials);
    auto lit = [&](int stars) {
        ChapterInfo& chapter = player().Info().chapters[2];
        chapter.StarLv = stars;
        CFramework::RedPointHandler::TriggerRed("TTReward", eRedPointType::None);
        rules().InspectTownReward();
        return Lit({"TTReward"});
    };
    player().ChangeChapter();
    player().ChangeChapter();
    player().GetCurrentNormalChapter()->GetRestaurantModel()->SetBuildProgress(BuildProgress::Unlock);
    EXPECT_EQ(lit(1), "");
    EXPECT_EQ(lit(2), "TTReward ");
    tutorials.hasBeenThere = true;
    EXPECT_EQ(lit(1), "TTReward ") << "players who have been in the town can go there from every harbour";
}

TEST(HudBadgesTest, ButtonsShowTheirBadges) {
    GameSettings settings;
    settings.content = "build/content";
    settings.store = KeyValueStore::InMemory();
    settings.hasTutorials = false;
    Game game(settings);
    for (int i = 0; i < 100 && !Mgr::uiMgr(); ++i) Engine::Run(0.1);
    for (int i = 0; i < 100 && !Mgr::uiMgr()->Get<MainPanel>(); ++i) Engine::Run(0.1);
    GameObject* hud = Mgr::uiMgr()->Get<MainPanel>()->m_go();
    using Type = eRedPointType;
    struct {
        const char *button, *path;
    } cases[] = {{"Bottom/AchieveBtn", "Collection"}, {"Bottom/ManagerBtn", "Manager/Ada"}, {"Bottom/OrderBtn", "Order"}, {"Bottom/ShopBtn", "Shop/FreeGem"},
                 {"Center/LeftMenuLygp/NetFishBtn", "NetFishMain/Unlock"}};
    CFramework::WorldRules::Get().worlds.push_back({.type = GameType::NetFish});
    DataStatic::player()->GetCurrentNormalChapter()->GetChapterInfo().StarLv = 3;  // opens net fishing
    EvtDispatcher::Trigger(Events::OnStarAdd);
    DataStatic::player()->SetNetFishTicket(0, false);
    WorldOffers::SetAddNetFishFreeTicket(true);
    RedPointManager::Inst().InspectNetFish();
    // A new player has a free chest and free gems, so clear their badges first.
    for (const char* free : {"Shop/FreeBox", "Shop/FreeGem", "Shop/FreeGem1"}) CFramework::RedPointHandler::TriggerRed(free, Type::None);
    for (auto c : cases)
        for (Type type : {Type::None, Type::Red, Type::New, Type::None}) {
            CFramework::RedPointHandler::TriggerRed(c.path, type);
            GameObject* badge = hud->Find(std::string(c.button) + "/Badge");
            ASSERT_TRUE(badge) << c.button;
            EXPECT_EQ(badge->Find("Red")->ActiveInHierarchy(), type == Type::Red) << c.button;
            EXPECT_EQ(badge->Find("New")->ActiveInHierarchy(), type == Type::New) << c.button;
        }
}

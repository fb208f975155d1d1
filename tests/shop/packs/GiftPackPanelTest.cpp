// Panels of gift packs, pack ladders and single offers.
#include "../../../tools/player/EnterWorld.h"
#include "../../../tools/player/GrownPark.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "events/christmas/ChristmasModel.h"
#include "events/town/TownModel.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "shop/packs/PackLadder.h"
#include "shop/packs/PopUpPackPanel.h"
#include "shop/packs/RecommendedPanel.h"
#include "shop/ShopModel.h"

struct GiftPackPanelTest : GameTest {};

TEST_F(GiftPackPanelTest, ShowsTheNinthItemOnASecondPage) {
    Start();
    RunUntil(InHarbour, 20);
    for (const ShopItemData& row : DicStatic::Rows<ShopItemData>())
        if (row.ShopId == "HawaiiManagers") const_cast<ShopItemData&>(row).Props = "1_50;2_1;3_1;15_1;3003_2_4;4002_1;6007_1_7;18_2_5;7_3";
    auto record = std::make_shared<ShopInfo>();
    record->InitDefault();
    ShopModel::GetShop(record);
    ChapterGiftPanel::AddPanel(GameType::Normal, 1);
    GameObject* root = Mgr::uiMgr()->Get<ChapterGiftPanel>()->m_go();
    auto page = [&] {
        Engine::Run(0.5);
        int cells = 0;
        for (GameObject* cell : Need<GameObject>(root, "Bg/Reward/content")->Children()) cells += cell->ActiveSelf();
        return fmt::format("{}{}{}", Need<GameObject>(root, "Bg/LeftBtn")->ActiveSelf() ? "<" : "", cells, Need<GameObject>(root, "Bg/RightBtn")->ActiveSelf() ? ">" : "");
    };
    EXPECT_EQ(page(), "8>");
    float x = Need<GameObject>(root, "Bg/Reward/content")->LocalPosition().x;
    Pointers::Click(*Need<GameObject>(root, "Bg/RightBtn"));
    EXPECT_EQ(page(), "<1");
    EXPECT_EQ(Need<GameObject>(root, "Bg/Reward/content")->LocalPosition().x, x);
    Pointers::Click(*Need<GameObject>(root, "Bg/LeftBtn"));
    EXPECT_EQ(page(), "8>");
    EXPECT_TRUE(Log::Find("error").empty());
}

// The packs in their order: "x" is taken, "+" can be taken now, and "-" is locked.
TEST_F(GiftPackPanelTest, OnlyTheNextPackCanBeTaken) {
    settings.unixTime += 2 * 86400;  // a Saturday
    Start();
    RunUntil(InHarbour, 20);
    AppStatic().OpenSailingAdventureIndex = 0;  // events need no stars
    ChristmasModel::Inst().EventOpen();
    for (GameType world : {GameType::Normal, GameType::Christmas}) {
        SCOPED_TRACE(EnumName(world));
        PopUpPackPanel::AddPanel(world);
        GameObject* pages = Need<GameObject>(Mgr::uiMgr()->Get<PopUpPackPanel>()->m_go(), "Root/ScrollView/Content");
        PackLadder ladder(world);
        const size_t packs = ladder.Packs().size();
        ASSERT_GT(packs, 4u);
        for (size_t taken = 0; taken < packs; ++taken) {
            std::string shown;
            for (size_t pack = 0; pack < packs; ++pack)
                for (auto [part, sign] : {std::pair("AlreadyBuy", 'x'), {"BuyBtn", '+'}, {"AdBtn", '+'}, {"LockBtn", '-'}}) {
                    const char* side = std::array{"Left", "Right", "Right", "Left"}[pack % 4];  // the path of packs winds
                    if (Need<GameObject>(pages, fmt::format("Row{}/{}/{}", pack / 2 + 1, side, part))->ActiveInHierarchy()) shown += sign;
                }
            EXPECT_EQ(shown, std::string(taken, 'x') + '+' + std::string(packs - taken - 1, '-'));
            ladder.Deliver(ladder.Next());
            Engine::Run(0.1);
        }
        EXPECT_FALSE(IsOpen("PopUpPackPanel")) << "the panel closes after the last pack";
    }
}

TEST_F(GiftPackPanelTest, BoughtPacksLeaveTheWorldsScreens) {
    Write("store.json", R"({"outcome": "buy"})");
    Start();
    RunUntil(InHarbour, 20);
    // The town's pack needs a population, and the park's second pack the fifth ride.
    for (const auto& house : TownModel::Current().GetAllBuildingModels()) house->SetLevel(100);
    GrowPark(1);
    for (auto [world, path] : {std::pair(GameType::Town, "TownMainPanel/Center/LeftMenu/ChapterBagNode"),
                               {GameType::NetFish, "NetFishMainPanel/Bottom/LeftMenu/WelcomePackNode"},
                               {GameType::LegoLand, "LegoLandMainPanel/Center/LeftMenu/WelcomePackNode"},
                               {GameType::LegoLand, "LegoLandMainPanel/Center/LeftMenu/TycoonPackNode"},
                               {GameType::Christmas, "ChristmasMainPanel/Center/Packs/Managers"}}) {
        SCOPED_TRACE(path);
        ASSERT_TRUE(AppStatic().GameType == world || EnterWorld(world));
        GameObject* button = Scenes::Find("UIRoot", true)->Find(path);
        ASSERT_TRUE(button && button->ActiveInHierarchy());
        Pointers::Tap(*button);
        Engine::Run(1);
        Pointers::Tap(*Need<GameObject>(Mgr::uiMgr()->Get<ChapterGiftPanel>()->m_go(), "Bg/GetBtn"));
        Engine::Run(2);
        EXPECT_FALSE(button->ActiveSelf()) << "the button is gone after the purchase";
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

// The player can buy the same item in the shop, which opens above the panel.
TEST_F(GiftPackPanelTest, ClosesWhenTheOfferWasBoughtInTheShop) {
    Start();
    RunUntil(InHarbour, 20);
    ShopModel& shop = *ShopModel::Inst();
    RecommendedPanel::OpenByShopInfo(*shop.GetShopItemInfoByShopId("DiscountedVIPClub"), false);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
    Engine::Run(1);
    EXPECT_TRUE(Mgr::uiMgr()->Get<RecommendedPanel>());
    shop.GrantPurchase(ePropId::Noad);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
    Engine::Run(1);
    EXPECT_FALSE(Mgr::uiMgr()->Get<RecommendedPanel>());
}

// When a computer wakes up, the game continues with the next frame, but hours have passed.
TEST_F(GiftPackPanelTest, OfferEndsByTheCalendar) {
    Start();
    RunUntil(InHarbour, 20);
    const ShopItemInfo& item = *ShopModel::Inst()->GetShopItemInfoByShopId("DiscountedEpicChestsPackage");
    RecommendedPanel::OpenByShopInfo(item, false);
    Engine::Run(1);
    auto shown = [] { return Need<Text>(Mgr::uiMgr()->Get<RecommendedPanel>()->m_go(), "Root/TitleBg/EndTime")->GetText(); };
    for (double hours : {3, -1}) {  // -1: the player sets the clock back by an hour
        Clock::PushCalendar(hours * 3600);
        Engine::Run(0.1);
        EXPECT_EQ(shown(), TimeUtils::GetTimeStrExact(item.GetRefreshTime()));
    }
    Clock::PushCalendar(item.GetRefreshTime() + 1);
    Engine::Run(0.5);
    EXPECT_FALSE(Mgr::uiMgr()->Get<RecommendedPanel>());
}

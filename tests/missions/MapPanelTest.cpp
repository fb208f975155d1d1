/*
 * Checks what the player sees and gets around a change of chapter: the map with its prices, ship
 * and button, the mission list, the title of the reward panel and the shop's text about stars.
 * Each test starts the game, runs it to the harbour, brings the player's models into the wanted
 * state and then reads texts, sprites or visibility from the open panels. Models and panel manager
 * are global, so order matters: a state must be set before the panel that shows it is opened or
 * moved to a position.
 */
#include "missions/MapPanel.h"

#include "../app/GameTest.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "missions/MissionPanel.h"
#include "missions/NextChapter.h"
#include "missions/OrderManager.h"
#include "missions/TaskPanel.h"
#include "missions/TaskRewardPanel.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "shop/ShopContents.h"
#include "ui/pieces/PromptPopPanel.h"

struct MapPanelTest : GameTest {
    // Asks for the player on each call instead of keeping a reference, so it also works in a test
    // that calls Start() a second time.
    PlayerModel& player() { return *DataStatic::player(); }
    static std::string Shown(const char* path) { return Need<Text>(Mgr::uiMgr()->Get<MapPanel>()->m_go(), path)->GetText(); }
};

TEST_F(MapPanelTest, ShowsOnlyTheNextChaptersPrice) {
    Start();
    RunUntil(InHarbour, 20);
    // After one change the current chapter has index 1. A chapter's map position equals its index,
    // so position 2 below is the next chapter.
    player().ChangeChapter();
    ChapterInfo& chapter = player().GetCurrentNormalChapter()->GetChapterInfo();
    MapPanel::OpenMap(2);
    EXPECT_EQ(Shown("BuildBtn/Price/StarTxt"), "???");
    // The stars of the current chapter decide whether the next price is shown. The reference leads
    // to the player's live data, so the panel sees this write.
    chapter.StarLv = 5;
    auto* map = Mgr::uiMgr()->Get<MapPanel>();
    // The position stays the same; the call makes the open panel read the stars again.
    map->OnChangeMapPos(2);
    EXPECT_EQ(Shown("BuildBtn/Price/StarTxt"), player().GetNextNormalChapter()->GetUnlockCost().GetRes(eRes::Star).ToString());
    struct {
        int position;
        const char *picture, *plus;
    } const further[] = {{3, "Map/pic_map_4", ""}, {7, "Map/pic_map_add", "×???%"}, {8, "Map/pic_map_add", "×???%"}};
    for (const auto& far : further) {
        map->OnChangeMapPos(far.position);
        EXPECT_EQ(Shown("BuildBtn/Price/MoneyTxt"), "???") << far.position;
        EXPECT_EQ(Need<Image>(map->m_go(), "Root/Paper/Picture")->SpriteName(), far.picture);
        // An empty plus means that the text isn't checked: the condition is then true before
        // Shown() looks for it.
        EXPECT_TRUE(!*far.plus || Shown("Root/Plus/PlusTxt") == far.plus);
    }
    // Position 8 is the end of the map, so a request for 9 must leave the panel there.
    map->OnChangeMapPos(9);
    EXPECT_EQ(map->Position(), 8);
}

// A wide window shows more of the map than a phone. The ship must appear and disappear outside the window.
TEST_F(MapPanelTest, MovesTheShipOutOfAWideWindow) {
    // Must come before Start(), so that the game comes up with the width that the check for 1920
    // relies on.
    settings.screen = {1920, 1080};
    Start();
    RunUntil(InHarbour, 20);
    MapPanel::OpenMap(1);
    const GameObject* picture = nullptr;
    for (const Image* image : Mgr::uiMgr()->Get<MapPanel>()->m_go()->GetAllInChildren<Image>())
        if (image->SpriteName() == "ship") picture = image->Object();
    ASSERT_TRUE(picture);
    auto place = [&] { return Canvas::WorldToPixels(Vector2(picture->Position())).x; };
    int leaps = 0;
    // Compares the ship's place every quarter of a second. The second leap ends the loop, so the
    // ship is followed over one whole crossing. After "continue", too, the loop's last part makes
    // the new place the old one.
    for (float before = place(), now; leaps < 2; before = now) {
        Engine::Step(0.25);
        now = place();
        // Less than 100 pixels in a step counts as sailing. A larger move is the jump back to the
        // start, for example from -50 to 1970: it must begin left of the window and end right of
        // it.
        if (std::abs(now - before) < 100) continue;
        ++leaps;
        EXPECT_TRUE(before < 0 && now > 1920) << before << ' ' << now;
    }
}

// The player has four stars and no mission left. After the fifth star, the list of missions refers to the map. If the player can't pay the
// stars for the next chapter, the map's button opens the shop, and a message says that orders also bring stars.
TEST_F(MapPanelTest, SaysWhatToDoAfterTheFifthStar) {
    Start();
    RunUntil(InHarbour, 20);
    ChapterModel& chapter = *player().GetCurrentNormalChapter();
    while (chapter.GetStarNum() < 4) chapter.AddStarExp(chapter.GetCurStarMaxExp());
    for (MissionInfo& mission : player().GetNowMissionInfos()) mission.IsGet = true;
    Mgr::uiMgr()->Add<TaskPanel>();
    EXPECT_EQ(chapter.GetStarNum(), 5) << "the fifth star comes although no mission is left";
    Mgr::uiMgr()->CloseUntilMainPanel();
    // These are the stars to spend, a different count from the chapter's star number, which stays
    // at 5. With none of them the price can't be paid.
    player().SetStar(0);
    auto* missions = Mgr::uiMgr()->Add<MissionPanel>();
    const Text* hint = Need<Text>(missions->m_go(), "Root/AliceRoot/DescBg/Desc");
    EXPECT_TRUE(hint->Object()->ActiveInHierarchy()) << "the hint replaces the empty list";
    EXPECT_EQ(hint->GetText(), Localized("TaskPanel_AllStars"));
    Mgr::uiMgr()->CloseUntilMainPanel();
    MapPanel::OpenMap(1);
    Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Get<MapPanel>()->m_go(), "BuildBtn"));
    EXPECT_TRUE(IsOpen("ShopPanel"));
    ASSERT_TRUE(IsOpen("PromptPopPanel"));
    EXPECT_EQ(Mgr::uiMgr()->Get<PromptPopPanel>()->m_go()->GetInChildren<Text>()->GetText(), Localized("TutorialOrder2"));
}

TEST_F(MapPanelTest, MissionsPromiseExperienceOnlyUntilTheFifthStar) {
    Start();
    RunUntil(InHarbour, 20);
    ChapterModel& chapter = *player().GetCurrentNormalChapter();
    // The order matters: the same chapter goes on from four to five stars, and the loop below can
    // only add some.
    for (int stars : {4, 5}) {
        while (chapter.GetStarNum() < stars) chapter.AddStarExp(chapter.GetCurStarMaxExp());
        Mgr::uiMgr()->CloseUntilMainPanel();
        GameObject* list = Need<GameObject>(Mgr::uiMgr()->Add<TaskPanel>()->m_go(), "Root/ScrollView");
        EXPECT_TRUE(list->FindDeep("Money", GameObject::Match::Whole, false, false)) << "missions bring other rewards, too";
        EXPECT_EQ(list->FindDeep("ExpIcon", GameObject::Match::Whole, false, false) != nullptr, stars < 5) << stars;
    }
}

TEST_F(MapPanelTest, DoesntMentionANextChapterInTheLastOne) {
    Start();
    RunUntil(InHarbour, 20);
    // The last chapter comes second, because the player can only move forward through the chapters
    // here.
    for (bool isLast : {false, true}) {
        SCOPED_TRACE(isLast);
        while (isLast && player().GetNextNormalChapter()) player().ChangeChapter();
        for (int stars : {4, 5}) {
            TaskRewardPanel::OpenPanel({}, stars);
            EXPECT_EQ(Need<Text>(Mgr::uiMgr()->Get<TaskRewardPanel>()->m_go(), "Top/Title")->GetText(), Localized(isLast && stars == 5 ? "TaskPanel_LastStars" : "TaskRewardPanel_Title"));
            Mgr::uiMgr()->Close<TaskRewardPanel>();
            Engine::Run(1);
        }
        EXPECT_EQ(ShopContents::WhatStarsAreFor(), Localized(isLast ? "ShopPanel_StarLastDes" : "ShopPanel_StarDes"));
        // This is the position after the current chapter. In the last chapter no chapter belongs
        // to it, so "Stays" must be hidden.
        MapPanel::OpenMap(player().GetCurrentChapterUseIndex() + 1);
        EXPECT_EQ(Need<GameObject>(Mgr::uiMgr()->Get<MapPanel>()->m_go(), "BuildBtn/Stays")->ActiveInHierarchy(), !isLast);
        Mgr::uiMgr()->Close<MapPanel>();
        Engine::Run(1);
    }
}

TEST_F(MapPanelTest, PaysANewChaptersRewardAfterAPowerCut) {
    Start();
    RunUntil(InHarbour, 20);
    ChapterModel& next = *player().GetNextNormalChapter();
    player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = 5;
    // Money and stars match the price exactly, so a complete payment leaves no star.
    player().SetMoney(next.GetUnlockCost().GetRes(eRes::Money), false);
    player().SetStar(next.GetUnlockCost().GetRes(eRes::Star).ToInt());
    int gems = player().GetGem();
    // The new chapter has its own coins, so the expected sum starts from those and not from the
    // current chapter's. Both sums are copied before the restart, and "next" isn't used after it.
    BigInteger coins = next.GetMoney();
    MapPanel::OpenMap(1);
    for (int tap = 0; tap < 2; ++tap) Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Get<MapPanel>()->m_go(), "BuildBtn"));
    Engine::Run(0.5);
    Start();  // restarts the game, as after a power cut while the clouds close
    RunUntil([] { return InHarbour() && !IsOpen("LoadingPanel"); }, 20);
    EXPECT_EQ(player().GetCurrentChapterUseIndex(), 1);
    EXPECT_EQ(player().GetStar(), 0);
    // The new chapter is the current one by now. Its rewards must have been added exactly once;
    // those that aren't money are counted as gems.
    for (const PropInfo& reward : player().GetCurrentNormalChapter()->GetUnlockReward()) {
        if (reward.PropId == int(ePropId::Money)) coins = coins + reward.GetBigPropNum();
        else gems += reward.GetBigPropNum().ToInt();
    }
    EXPECT_EQ(player().GetGem(), gems);
    EXPECT_EQ(player().GetMoney(), coins);
}

// The player has watched a video for an order's chest, and changes the chapter before the delivery is complete. The order then also
// finishes the mission for a first order.
TEST_F(MapPanelTest, FinishesAPaidOrderWhenTheChapterChanges) {
    Start();
    RunUntil(InHarbour, 20);
    OrderManager& desk = OrderManager::Ins();
    desk.SetOrderState(EOrderState::GenerateOrder);
    desk.SetCurrentOrder(0);
    desk.GetCurrentInfo()->isChest = true;
    // The order stays in this state, so the change of chapter has to finish it.
    desk.SetOrderState(EOrderState::Delivery);
    ASSERT_TRUE(NextChapter::Enter());
    int chests = 0;
    // Owed rewards are looked up by number. Numbers without a reward give null and are skipped,
    // and only free chests are added up.
    for (int number = 1; number < 100; ++number)
        if (const PropInfo* owed = OwedRewards::Find(number)) chests += owed->PropId == int(ePropId::FreeChest) ? owed->PropNum : 0;
    EXPECT_EQ(chests, 2) << "the order and the mission each give a chest";
}

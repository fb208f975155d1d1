// Saved games with values that this version never stores, for example after a disk error or from a newer version's cloud save. The player
// must be able to play on.
#include "GameTest.h"
#include "data/records/ChristmasInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/records/SaveManager.h"
#include "data/records/TownInfo.h"
#include "engine/data/JsonFields.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class DamagedGameTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        settings.store = nullptr;  // use a store on the disk
        Start();
        RunUntil(InHarbour, 30);
        DataStatic::player()->SetGem(Gems, false);
        DataStatic::player()->Save();
        game.reset();
        good_ = KeyValueStore::Open(folder.path)->Get("PlayerInfo").value();
    }
    // Starts the game with the saved record after `damage` has changed it.
    void StartWith(const std::function<void(PlayerInfo&)>& damage) {
        game.reset();
        PlayerInfo info;
        std::string error;
        ASSERT_TRUE(JsonFields::Read(info, good_, error)) << error;
        damage(info);
        auto store = KeyValueStore::Open(folder.path);
        store->Set("PlayerInfo", JsonFields::Write(info));
        ASSERT_TRUE(store->Flush());
        store.reset();
        Start();
        RunUntil(InHarbour, 30);
        Engine::Run(3);
    }
    static constexpr int Gems = 777;
    std::string good_;
};

TEST_F(DamagedGameTest, GameStartsWithAWrongValue) {
    constexpr int Max = 2147483647;
    struct {
        const char* what;
        void (*damage)(PlayerInfo&);
    } const cases[] = {
        {"bingo cell", [](PlayerInfo& info) { info.christmasInfo->bingoCellInfos.at(11).bingoCellIndex = 31; }},
        {"full boards", [](PlayerInfo& info) { info.christmasInfo->bingoMapFinish = Max; }},
        {"village machine", [](PlayerInfo& info) { info.christmasInfo->rooms.at(0).Machines.at(0).speedLv = Max; }},
        {"town house", [](PlayerInfo& info) { info.townInfos.at(0).buildingInfos.at(0).lv = Max; }},
        {"card of the park", [](PlayerInfo& info) { info.legoLandInfo->owedCard = 7; }},
        {"wharf", [](PlayerInfo& info) { info.chapters[0].rooms.at(0).WharfInfos.at(0).wharfId = 999; }},
        {"machine", [](PlayerInfo& info) { info.chapters[0].rooms.at(0).Machines.at(0).dataId = 0; }},
        {"id of a harbour", [](PlayerInfo& info) { info.chapters[3].id = 77; }},
        {"stars", [](PlayerInfo& info) { info.chapters[0].StarLv = -3; }},
        {"order", [](PlayerInfo& info) {
             OrderInfo order;
             order.seafoodTypes = {SeafoodType::Salmon};
             info.chapters[0].wareHouseInfo->OrderInfos = {order};
             info.chapters[0].wareHouseInfo->CurrentOrder = 0;
             info.chapters[0].wareHouseInfo->OrderState = EOrderState::Delivery;
         }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        StartWith(c.damage);
        EXPECT_EQ(DataStatic::player()->GetGem(), Gems);
        EXPECT_TRUE(game->OpenPanel("TaskPanel"));
        EXPECT_FALSE(Mgr::saveMgr()->IsOlderGame() || Mgr::saveMgr()->IsGameLost());
    }
}

// A record in which two chapters are swapped can't be repaired. So the game loads the previous record and informs the player.
TEST_F(DamagedGameTest, PreviousGameReplacesAnUnrepairableOne) {
    StartWith([](PlayerInfo& info) { info.star = 5; });
    StartWith([](PlayerInfo& info) { std::swap(info.chapters[2], info.chapters[3]); });
    EXPECT_EQ(DataStatic::player()->GetGem(), Gems);
    EXPECT_EQ(DataStatic::player()->GetStar(), 5);
    EXPECT_TRUE(Mgr::saveMgr()->IsOlderGame());
    EXPECT_FALSE(Mgr::saveMgr()->IsGameLost());
    EXPECT_TRUE(IsOpen("SavingPanel") || IsOpen("ConfirmPanel"));
}

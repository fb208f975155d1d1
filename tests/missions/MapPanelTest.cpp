#include "missions/MapPanel.h"

#include "../app/GameTest.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

struct MapPanelTest : GameTest {
    PlayerModel& player() { return *DataStatic::player(); }
    static std::string Shown(const char* path) { return Need<Text>(Mgr::uiMgr()->Get<MapPanel>()->m_go(), path)->GetText(); }
};

TEST_F(MapPanelTest, ShowsThePriceOfTheNextChapterAlone) {
    Start();
    RunUntil(InHarbour, 20);
    player().ChangeChapter();
    ChapterInfo& chapter = player().GetCurrentNormalChapter()->GetChapterInfo();
    MapPanel::OpenMap(2);
    EXPECT_EQ(Shown("BuildBtn/Price/StarTxt"), "???");
    chapter.StarLv = 5;
    auto* map = Mgr::uiMgr()->Get<MapPanel>();
    map->OnChangeMapPos(2);
    EXPECT_EQ(Shown("BuildBtn/Price/StarTxt"), player().GetNextNormalChapter()->GetUnlockCost().GetRes(eRes::Star).ToString());
    struct {
        int position;
        const char *picture, *plus;
    } const further[] = {{3, "Map/pic_map_4", ""}, {7, "Map/pic_map_add", "x???%"}, {8, "Map/pic_map_add", "x???%"}};
    for (const auto& far : further) {
        map->OnChangeMapPos(far.position);
        EXPECT_EQ(Shown("BuildBtn/Price/MoneyTxt"), "???") << far.position;
        EXPECT_EQ(Need<Image>(map->m_go(), "Root/Paper/Picture")->SpriteName(), far.picture);
        EXPECT_TRUE(!*far.plus || Shown("Root/Plus/PlusTxt") == far.plus);
    }
    map->OnChangeMapPos(9);
    EXPECT_EQ(map->Position(), 8);
}

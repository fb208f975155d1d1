// What the worlds provide for the shop. Stand-ins replace the real worlds, which take longer to start.
#include "../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/scene/Need.h"
#include "framework/AppStatic.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IChristmas.h"
#include "models/interfaces/ITowns.h"
#include "shop/packs/PopUpPackPanel.h"
#include "shop/ShopPanel.h"

namespace {
struct WorldShopsTest : GameTest {};

int made;
struct TownCell : BaseItemAdapter {
    TownCell() { ++made; }
};
struct Town : ITownShop {
    bool ChooseCells(UGUIListAdapter& list) override {
        list.itemObj = Need<GameObject>(list.Object(), "Box");
        list.SetItemType<TownCell>();
        return true;
    }
    GameObject* MakeRisingCopy(GameObject& parent, const ShopItemInfo&) override { return rising = GameObject::Create("Copy", &parent); }
    GameObject* rising = nullptr;
};
struct Christmas : IChristmasShop {
    double GetLeftTime() override { return left; }
    double left = 7200;
};
}  // namespace

TEST_F(WorldShopsTest, ChristmasPacksAreOfferedAsLongAsTheEvent) {
    Start();
    RunUntil([] { return InHarbour(); }, 20);
    GameObject* button = Need<GameObject>(Mgr::uiMgr()->Get("MainPanel")->m_go(), "Center/PacksLygp/ChristmasPackButton");
    EXPECT_FALSE(button->ActiveSelf());
    Christmas event;
    SetService<IChristmasShop>(&event);
    Engine::Run(2);
    EXPECT_FALSE(button->ActiveSelf()) << "the first chapter has no Christmas packs";
    DataStatic::player()->ChangeChapter();
    RunUntil([] { return InHarbour(); }, 20);
    Engine::Run(2);
    button = Need<GameObject>(Mgr::uiMgr()->Get("MainPanel")->m_go(), "Center/PacksLygp/ChristmasPackButton");
    ASSERT_TRUE(button->ActiveSelf());
    Need<Button>(button)->OnClick()();
    auto* panel = Mgr::uiMgr()->Get<PopUpPackPanel>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(Need<Text>(panel->m_go(), "Root/Title")->GetText(), Localized("PopUpPackPanel_ChristmasTitle"));
    event.left = 0;
    Engine::Run(2);
    EXPECT_FALSE(Mgr::uiMgr()->Get<PopUpPackPanel>());
    EXPECT_FALSE(button->ActiveSelf());
}

TEST_F(WorldShopsTest, TownGoodsHaveTheirOwnCells) {
    Start();
    RunUntil([] { return InHarbour(); }, 20);
    Town town;
    SetService<ITownShop>(&town);
    AppStatic().GameType = GameType::Town;
    made = 0;
    ShopPanel::OpenUI();
    EXPECT_EQ(made, 6);
    EvtDispatcher::Trigger(Events::AddTownDebrisItem, {1, Vector3(1, 2, 0)});
    EXPECT_FALSE(town.rising) << "a chest has no rising copy";
    EvtDispatcher::Trigger(Events::AddTownDebrisItem, {44, Vector3(1, 2, 0)});
    ASSERT_TRUE(town.rising);
    EXPECT_EQ(town.rising->Position(), Vector3(1, 2, 0));
    AppStatic().GameType = GameType::Normal;
}

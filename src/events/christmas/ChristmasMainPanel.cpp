#include "events/christmas/ChristmasMainPanel.h"

#include "core/EvtDispatcher.h"
#include "core/components/UIShader.h"
#include "data/records/ShopItemInfo.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "events/christmas/ChristmasInitCom.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/christmas/ChristmasSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/collection/RecipePanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "ui/dialogs/TipPanel.h"
#include "ui/hud/BubbleHost.h"
#include "ui/hud/BuffOffers.h"
#include "ui/hud/OrderButtonCom.h"
#include "ui/hud/UnlockTours.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/VipNodeCom.h"

PANEL(ChristmasMainPanel)

ChristmasMainPanel::ChristmasMainPanel() = default;
ChristmasMainPanel::~ChristmasMainPanel() = default;

void ChristmasMainPanel::Init() {
    WorldHud::Init();
    bubbles_ = std::make_unique<BubbleHost>(*m_go());
    buffs_ = std::make_unique<BuffOffers>(*Need<UGUIListAdapter>(m_go(), "Center/BuffList"), *Need<UGUIListAdapter>(m_go(), "Center/Offers"));
    tours_ = std::make_unique<UnlockTours>(Callback<void(bool)>(this, &WorldHud::OnChangeMainPanelMask), &ChristmasInitCom::PostOf);
    auto onTap = [this](const char* button, Callback<void()> action) { Need<Button>(m_go(), button)->OnClick().Add(std::move(action)); };
    onTap("Center/Home", {this, [] { DataStatic::player()->ChangeChapter(GameType::Normal, -1); }});
    onTap("Center/Packs/Managers", {this, [] { ChapterGiftPanel::AddPanel(GameType::Christmas, AppStatic().TownId); }});
    onTap("Bottom/Recipes", {this, [] { Mgr::uiMgr()->Add<RecipePanel>(); }});
    Need<Button>(m_go(), "Bottom/Recipes")->OnDisabledTap().Add({this, [] { TipPanel::Show(Localized("MainPanel_OpensWithProduct")); }});
    onTap("Bottom/Bingo", {this, [] { ChristmasBingoPanel::OpenBingoPanel(); }});
    onTap("Bottom/Shop", {this, [] { OpenShop("", "ChristmasMainPanel"); }});
    Need<OrderButtonCom>(m_go(), "Bottom/OrderBtn")->Use(ChristmasOrderManager::Ins());
    sleigh_ = Need<VipNodeCom>(m_go(), "Center/Visitors/Sleigh");
    sleigh_->Init(EVipType::ChristmasVip);
    sleigh_->OnGone = {this, [this] { sleighRests_ = 140; }};
    Listen(Events::OnBuyChapterBag, {this, &ChristmasMainPanel::ShowPack});
    Listen(Events::OnMachineUnlock, {this, &ChristmasMainPanel::ShowRecipes});
    ShowPack();
    ShowRecipes();
    Ask<IBadges>().InspectAll();
    EvtDispatcher::Trigger(Events::OnOpenChristmasMainPanel);
}

void ChristmasMainPanel::ShowPack() {
    GiftPack::Of(GameType::Christmas, AppStatic().TownId).ShowOn(*Need<GameObject>(m_go(), "Center/Packs/Managers"), true);
}

// The book has its first page once mussels are cooked.
void ChristmasMainPanel::ShowRecipes() {
    UIShader::Lock(*Need<Button>(m_go(), "Bottom/Recipes"), !DataStatic::player()->IsUnlockChristmasMachine(int(SpecialSeafoodType::Mussel), int(ProcessType::Processed)));
}

void ChristmasMainPanel::OnFrame() {
    constexpr float Stays = 120;
    buffs_->Step();
    if (sleigh_->IsShown() || (sleighRests_ -= Clock::Delta()) > 0 || !sleigh_->CanCome()) return;
    sleigh_->Active(Stays);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::ChristmasVip});
}

// Who stays over midnight has come on another day, too.
void ChristmasMainPanel::OnSecond() { ChristmasSystem::Instance().SignIn(); }

void ChristmasMainPanel::OnReturn(bool) { tours_->Go(); }

#include "events/christmas/ChristmasMainPanel.h"

#include "core/components/UIShader.h"
#include "engine/time/Clock.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "events/christmas/ChristmasInitCom.h"
#include "events/christmas/ChristmasModel.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/shared/EventTimeCom.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/collection/RecipePanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IBadges.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "ui/hud/BubbleHost.h"
#include "ui/hud/BuffOffers.h"
#include "ui/hud/OrderButtonCom.h"
#include "ui/hud/UnlockTours.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/TipPanel.h"
#include "ui/pieces/VipNodeCom.h"

class ChristmasMainPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> HomeBtn{this, "Center/Home"};
    Part<Button> AchieveBtn{this, "Bottom/Recipes"};
    Part<Button> MachineBtn{this, "Bottom/Bingo"};
    Part<Button> ShopBtn{this, "Bottom/Shop"};
    Part<Button> ChapterBagButton{this, "Center/Packs/Managers"};
    Part<EventTimeCom> TimeLeft{this, "Bottom/Bingo/Time"};
    Part<OrderButtonCom> OrderBtn{this, "Bottom/OrderBtn"};
    Part<VipNodeCom> ChristmasVIP{this, "Center/Visitors/Sleigh"};
    Part<UGUIListAdapter> ActivityList{this, "Center/Offers"};
    Part<UGUIListAdapter> BuffList{this, "Center/BuffList"};
};
FIELDS_OF(ChristmasMainPanelCom, PanelView)
PANEL(ChristmasMainPanel)

ChristmasMainPanel::ChristmasMainPanel() = default;
ChristmasMainPanel::~ChristmasMainPanel() = default;

static void OnClickHomeBtn() { DataStatic::player()->ChangeChapter(GameType::Normal, -1); }
static void OnClickMachineBtn() { ChristmasBingoPanel::OpenBingoPanel(); }
static void OnClickShopBtn() { OpenShop("", "ChristmasMainPanel"); }

void ChristmasMainPanel::Init() {
    WorldHud::Init();
    m_panel = View<ChristmasMainPanelCom>();
    bubbles_ = std::make_unique<BubbleHost>(*m_go());
    buffs_ = std::make_unique<BuffOffers>(*m_panel->BuffList, *m_panel->ActivityList);
    tours_ = std::make_unique<UnlockTours>(Callback<void(bool)>(this, &WorldHud::OnChangeMainPanelMask), &ChristmasInitCom::ManagerPlace);
    m_panel->HomeBtn->OnClick().Add({this, &OnClickHomeBtn});
    m_panel->AchieveBtn->OnClick().Add({this, &ChristmasMainPanel::OnClickAchieveBtn});
    m_panel->AchieveBtn->OnDisabledTap().Add({this, &ChristmasMainPanel::OnClickAchieveBtn});
    m_panel->MachineBtn->OnClick().Add({this, &OnClickMachineBtn});
    m_panel->ShopBtn->OnClick().Add({this, &OnClickShopBtn});
    m_panel->ChapterBagButton->OnClick().Add({this, &ChristmasMainPanel::AddChapterGiftPanel});
    m_panel->TimeLeft->Follow(ChristmasModel::Inst());
    m_panel->OrderBtn->Use(ChristmasOrderManager::Ins());
    InitVipList();
    Listen(Events::OnBuyChapterBag, {this, &ChristmasMainPanel::OnBuyChapterBag});
    Listen(Events::OnMachineUnlock, {this, &ChristmasMainPanel::OnMachineUnlock});
    OnBuyChapterBag();
    OnMachineUnlock();
    Service<IBadges>().InspectAll();
    EvtDispatcher::Trigger(Events::OnOpenChristmasMainPanel);
}

// ---------------------------------------------------------------- buttons
// The recipe book opens with the first machine for mussels.
static bool HasRecipes() { return DataStatic::player()->IsUnlockChristmasMachine(int(SpecialSeafoodType::Mussel), int(ProcessType::Processed)); }
void ChristmasMainPanel::OnClickAchieveBtn() {
    if (HasRecipes()) Mgr::uiMgr()->Add<RecipePanel>();
    else TipPanel::Show(Localized("MainPanel_OpensWithProduct"), TipPanel::ReadingSeconds);
}
void ChristmasMainPanel::OnMachineUnlock() { UIShader::Lock(*m_panel->AchieveBtn, !HasRecipes()); }

void ChristmasMainPanel::AddChapterGiftPanel() { ChapterGiftPanel::AddPanel(GameType::Christmas, AppStatic().TownId); }
void ChristmasMainPanel::OnBuyChapterBag() { GiftPack::Of(GameType::Christmas, AppStatic().TownId).ShowOn(*m_panel->ChapterBagButton->Object(), true); }

// ---------------------------------------------------------------- VIP and buff offers
void ChristmasMainPanel::InitVipList() {
    m_panel->ChristmasVIP->Init(EVipType::ChristmasVip);
    m_panel->ChristmasVIP->OnGone = {this, [this] { ResetVipTime(EVipType::ChristmasVip); }};
}
void ChristmasMainPanel::ResetVipTime(EVipType) {
    constexpr float VipCD = 140;
    m_vipCd = VipCD;
}
void ChristmasMainPanel::VipLogic() {
    constexpr float VipActiveTime = 120;
    VipNodeCom& sleigh = *m_panel->ChristmasVIP;
    if (sleigh.IsShown() || (m_vipCd -= Clock::Delta()) > 0 || !sleigh.CanCome()) return;
    sleigh.Active(VipActiveTime);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::ChristmasVip});
}

void ChristmasMainPanel::OnFrame() {
    buffs_->BuffLogic();
    VipLogic();
}

bool ChristmasMainPanel::IsOver() { return ChristmasModel::Inst().IsPast(); }
void ChristmasMainPanel::OnReturn(bool) { tours_->Go(); }

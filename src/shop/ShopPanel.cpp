#include "shop/ShopPanel.h"

#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "models/interfaces/ITowns.h"
#include "services/AppUtils.h"
#include "shop/ShopCells.h"
#include "shop/ShopModel.h"
#include "shop/store/ShopSubscriptionItem.h"

class ShopPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<ScrollView> ItemList{this, "Root/ItemList"};
    Part<UGUIListAdapter> Offers{this, "Root/ItemList/Viewprot/Items/VipNode/Content/Offers"};
    Part<UGUIListAdapter> Items{this, "Root/ItemList/Viewprot/Items"};
    Part<UGUIListAdapter> Bottom{this, "Root/Bottom/Tabs"};
    Part<GameObject> VipNode{this, "Root/ItemList/Viewprot/Items/VipNode"};
    Part<GameObject> Subscription{this, "Root/ItemList/Viewprot/Items/VipNode/Content/ShopSubscriptionItem"};
    Part<GameObject> HolidayTime{this, "Bg/BlackFriday/HolidayTimeBg"};
    Part<GameObject> BlackFriday{this, "Bg/BlackFriday"};
    Part<GameObject> Christmas{this, "Bg/Christmas"};
    Part<GameObject> PopRoot{this, "PopRoot"};
    Part<GameObject> ShopIcon{this, "Root/Ribbon/ShopIcon"};
    Part<Text> Title{this, "Root/Title"};
    Part<Text> HolidayTimeTxt{this, "Bg/BlackFriday/HolidayTimeBg/Txt"};
    Part<Image> Ribbon{this, "Root/Ribbon"};
};
FIELDS_OF(ShopPanelCom, PanelView)
PANEL(ShopPanel)
PANEL_SAMPLE(ShopPanel)

ShopPanel::ShopPanel() = default;
ShopPanel::~ShopPanel() = default;

// ---------------------------------------------------------------- opening and closing
// Puts the shop above dialogs that may be open, such as ExitPanel. PlaceTopBars() then puts the worlds' top bars above the shop.
static void Raise(ShopPanel& shop) {
    for (auto [name, above] : {std::pair("OfflinePanel", 3), {"ExitPanel", 3}, {"ResourceNotEnoughPanel", 3}, {"ChristmasBingoPanel", 3}, {"VipNoAdPanel", 1}})
        if (CFramework::UIObject* below = Mgr::uiMgr()->Get(name)) shop.SetCurrentSortLayer(below->GetSortLayer() + above);
}
static void PlaceTopBars(int layer) {
    for (const char* name : {"TopPanel", "TownTopPanel", "AquariumTopPanel", "ChristmasTopPanel", "LegoLandTopPanel", "NetFishTopPanel"})
        if (CFramework::UIObject* bar = Mgr::uiMgr()->Get(name)) bar->SetCurrentSortLayer(std::max(layer, int(CFramework::eUILayer::TopPanel)));
}

void ShopPanel::OpenUI(const std::string& shopId, const std::string&) {
    auto* panel = Mgr::uiMgr()->Add<ShopPanel>();
    if (!panel) return;
    Raise(*panel);
    PlaceTopBars(panel->GetSortLayer() + 2);
    panel->showShopId_ = shopId;
    panel->ShowSeason();
    panel->RefreshShopProps();
    panel->JumpTo(shopId);
}
void ShopPanel::NavTo(const std::string& shopId) {
    if (auto* panel = Mgr::uiMgr()->Get<ShopPanel>()) panel->JumpTo(shopId);
}

void ShopPanel::Init() {
    m_panel = View<ShopPanelCom>();
    m_panel->Offers->SetItemType<ShopPackageItem>();
    m_panel->Items->SetItemType<ShopNode>();
    m_panel->Bottom->SetItemType<NavItem>();
    m_ShopSubscriptionItem = std::make_unique<ShopSubscriptionItem>(m_panel->Subscription.Get());
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ShopPanel>(); }});
    SupportBehavior::AddUpdateAction({this, &ShopPanel::ShowHolidayTime});
    for (Events change : {Events::UpdateProductInfo, Events::OnCurrencyChange, Events::OnGetSubscriptionDailyReward, Events::UpdateBuffInfo})
        Listen(change, {this, [this](const EventArgs&) { RefreshShopProps(); }});
    Listen(Events::RefreshShopPanel, {this, [this](const EventArgs&) {
                                          RefreshShopProps();
                                          JumpTo(showShopId_);
                                      }});
    Listen(Events::AddTownDebrisItem, {this, &ShopPanel::AddTownDebrisItem});
}

void ShopPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &ShopPanel::ShowHolidayTime});
    PlaceTopBars(0);
    EvtDispatcher::Trigger(Events::OnRefreshMgrCard);
    UIObject::Close();
}

// ---------------------------------------------------------------- contents
void ShopPanel::RefreshShopProps() {
    ShopModel::Inst()->PointOut(showShopId_);
    contents_ = ShopContents::Of(AppStatic().GameType);
    m_panel->Items->SetData(contents_.sections);
    m_panel->VipNode->SetActive(!contents_.offers.empty());
    m_panel->Offers->SetData(contents_.offers);
    m_panel->Subscription->SetActive(contents_.hasSubscription);
    if (contents_.hasSubscription) m_ShopSubscriptionItem->RefreshUI();
    m_panel->Bottom->SetData(contents_.tabs);
}

// The shop has its own look in the Christmas village and, in the harbour, during the holiday promotion in autumn.
void ShopPanel::ShowSeason() {
    GameType world = AppStatic().GameType;
    bool isChristmas = world == GameType::Christmas, isHoliday = world == GameType::Normal && AppUtils::IsInHolidayPromotion();
    m_panel->Christmas->SetActive(isChristmas);
    m_panel->BlackFriday->SetActive(isHoliday);
    m_panel->ShopIcon->SetActive(!isChristmas && !isHoliday);
    if (isChristmas || isHoliday) m_panel->Title->Object()->Rect()->SetAnchoredPosition({0, 4});
    m_panel->Ribbon->SetSprite(isChristmas || isHoliday ? "ui/ribbon_red" : "ui/ribbon");
    m_panel->Title->SetText(Localized(isChristmas ? "ShopPanel_ChristmasTitle" : isHoliday ? "Common_ShopSpecials" : "MainPanel_Shop"));
}

void ShopPanel::ShowHolidayTime() {
    double left = AppStatic().GameType == GameType::Normal && AppUtils::IsInHolidayPromotion() ? AppUtils::GetHolidayPromotionLeftTime() : 0;
    m_panel->HolidayTime->SetActive(left > 0);
    m_panel->HolidayTimeTxt->SetText(TimeUtils::GetTimeStrForBlackFriday(left));
}

// [shop item id, position] A copy of the bought item rises from its cell in the town's shop.
void ShopPanel::AddTownDebrisItem(const EventArgs& args) {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoById(args.Get<int>(0));
    if (!item || item->ShopItemType() != ShopItemType::TownBuildingDebris) return;
    if (GameObject* copy = Service<ITownShop>().MakeRisingCopy(*m_panel->PopRoot, *item)) copy->SetPosition(args.Get<Vector3>(1));
}

void ShopPanel::JumpTo(const std::string& shopId) {
    // If the shop was opened at the offline manager, keep showShopId_, so that a refresh scrolls there again.
    if (shopId == "OffLineManager") return m_panel->ItemList->ScrollTo(*m_panel->VipNode, 0.3f);
    if (int section = contents_.FindSection(shopId); section >= 0) {
        BaseItemAdapter* node = m_panel->Items->GetItem(section);
        Layout::Rebuild(*m_panel->Items->Object());
        m_panel->ItemList->ScrollTo(*node->gameObject(), 0.3f, true);
        node->SetSelect(true);
    }
    showShopId_.clear();
    ShopModel::Inst()->PointOut("");
}

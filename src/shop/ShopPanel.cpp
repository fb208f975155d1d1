#include "shop/ShopPanel.h"

#include "core/Events.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/neighbours/IBadges.h"
#include "models/neighbours/ITutorials.h"
#include "shop/ShopCells.h"
#include "shop/ShopModel.h"

class ShopPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> CloseBtn;
    Ref<ScrollView> ItemList;
    Ref<UGUIListAdapter> Offers, Items, Bottom;
    void Awake() override {
        Bind(CloseBtn, "Root/CloseBtn");
        Bind(ItemList, "Root/ItemList");
        Bind(Offers, "Root/ItemList/Content/VipNode");
        Bind(Items, "Root/ItemList/Content/Items");
        Bind(Bottom, "Root/Bottom/Tabs");
    }
};
FIELDS_OF(ShopPanelCom, PanelView)
PANEL(ShopPanel)
PANEL_SAMPLE(ShopPanel)

void ShopPanel::OpenUI(const std::string& shopId, const std::string&) {
    if (auto* panel = Mgr::uiMgr()->Add<ShopPanel>()) panel->JumpTo(shopId);
}
void ShopPanel::NavTo(const std::string& shopId) {
    if (auto* panel = Mgr::uiMgr()->Get<ShopPanel>()) panel->JumpTo(shopId);
}

void ShopPanel::Init() {
    m_panel = View<ShopPanelCom>();
    m_panel->Offers->SetItemType<ShopPackageItem>();
    m_panel->Items->SetItemType<ShopNode>();
    m_panel->Bottom->SetItemType<NavItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ShopPanel>(); }});
    for (Events change : {Events::RefreshShopPanel, Events::UpdateProductInfo, Events::OnCurrencyChange})
        Listen(change, {this, [this](const EventArgs&) { RefreshShopProps(); }});
    RefreshShopProps();
}

void ShopPanel::RefreshShopProps() {
    shopItemInfos.clear();
    ShopRows offers, tabs;
    for (const auto& [type, items] : ShopModel::Inst()->GetItems()) {
        if (type == ShopItemType::VipNoAD || type == ShopItemType::OffLineManager) {
            bool isDiscounted = items.size() > 1 && ShopModel::Inst()->DiscountedType() == (type == ShopItemType::VipNoAD ? 1 : 4) && !AppStatic().isBuyDiscounted;
            offers.push_back(&items[isDiscounted]);
        }
        if (type != ShopItemType::Gem && type != ShopItemType::Star && type != ShopItemType::Coupon && type != ShopItemType::Money) continue;
        ShopRows& section = shopItemInfos.emplace_back();
        for (const ShopItemInfo& item : items) section.push_back(&item);
        tabs.push_back(section[0]);
    }
    m_panel->Offers->Object()->SetActive(Ask<ITutorials>().HasFinishShopTutorial());
    m_panel->Offers->SetData(offers);
    m_panel->Items->SetData(shopItemInfos);
    m_panel->Bottom->SetData(tabs);
}

void ShopPanel::JumpTo(const std::string& shopId) {
    if (shopId == "OffLineManager") return m_panel->ItemList->SetNormalized({0, 1});
    for (size_t i = 0; i < shopItemInfos.size(); ++i)
        for (const ShopItemInfo* item : shopItemInfos[i])
            if (item->ShopId() == shopId) return m_panel->ItemList->ScrollTo(*m_panel->Items->GetItem(int(i))->gameObject(), 0.3f);
}

void ShopPanel::Close() {
    Ask<IBadges>().InspectShop();
    UIObject::Close();
}

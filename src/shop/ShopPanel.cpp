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
#include "services/IRewardedVideos.h"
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

// Of a bag and its discounted twin one is offered, until it is bought today.
static bool IsBagOffered(const ShopItemInfo& bag) {
    static constexpr std::string_view twins[] = {"DailyChestsPackage", "", "SuperChestsPackage", "EpicChestsPackage", ""};
    ShopModel& shop = *ShopModel::Inst();
    int type = AppStatic().isBuyDiscounted ? 1 : std::clamp(shop.DiscountedType(), 0, 4);
    std::string_view id = bag.ShopId();
    bool isDiscounted = id.starts_with("Discounted");
    std::string full(isDiscounted ? id.substr(10) : id);
    if (isDiscounted != (AppStatic().IsBlackFriday || full == twins[type])) return false;
    return shop.GetShopGiftItemCanBuyById(full) && shop.GetShopGiftItemCanBuyById("Discounted" + full);
}

// Those of the events and of the town are sold there; free ones need somebody who shows videos.
static bool IsChestOffered(const ShopItemInfo& chest) {
    int prop = chest.Props().at(0).PropId;
    if (prop > int(ePropId::LengendChest) || chest.costType() == ShopItemCostType::TownMoney) return false;
    return chest.costType() != ShopItemCostType::Ad || Ask<IRewardedVideos>().IsRewardADReady();
}

void ShopPanel::RefreshShopProps() {
    shopItemInfos.clear();
    ShopRows offers, tabs;
    ShopModel& shop = *ShopModel::Inst();
    bool canOpenChests = CFramework::FindPanel("ChestOpenPanel");
    for (const auto& [type, items] : shop.GetItems()) {
        ShopRows section;
        switch (type) {
            case ShopItemType::VipNoAD:
            case ShopItemType::OffLineManager: {
                bool isNext = shop.DiscountedType() == (type == ShopItemType::VipNoAD ? 1 : 4) && !AppStatic().isBuyDiscounted;
                // They lead the offers, the club first.
                auto place = offers.begin() + (type == ShopItemType::OffLineManager && !offers.empty() && offers[0]->ShopItemType() == ShopItemType::VipNoAD);
                offers.insert(place, &items[items.size() > 1 && (AppStatic().IsBlackFriday || isNext)]);
                continue;
            }
            case ShopItemType::GiftBag:
                for (const ShopItemInfo& bag : items)
                    if (canOpenChests && IsBagOffered(bag)) offers.push_back(&bag);
                continue;
            case ShopItemType::Chest:
                for (const ShopItemInfo& chest : items)
                    if (canOpenChests && IsChestOffered(chest)) section.push_back(&chest);
                break;
            case ShopItemType::Gem:
            case ShopItemType::Star:
            case ShopItemType::Coupon:
            case ShopItemType::Money:
                for (const ShopItemInfo& item : items) section.push_back(&item);
                break;
            default: continue;
        }
        if (section.empty()) continue;
        tabs.push_back(section[0]);
        shopItemInfos.push_back(std::move(section));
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

#include "shop/store/VipNoAdPanel.h"

#include "core/Events.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "shop/packs/OfferContents.h"
#include "shop/ShopModel.h"

PANEL(VipNoAdPanel)

void VipNoAdPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    Need<UGUIListAdapter>(m_go(), "Root/ShopPackageItem")->SetItemType<PropItemSet>();
    for (const char* path : {"Root/CloseBtn", "Mask"}) Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<VipNoAdPanel>(); }});
    Need<Button>(m_go(), "Root/GetBtn")->OnClick().Add({this, [this] {
                                                           const ShopItemInfo* item = ShopModel::Inst()->OnSale(Const::VipAdShopId);
                                                           if (item && !OfferContents::IsOwned(*item))
                                                               ShopModel::Inst()->Buy(*item, "VipNoAdPanel", {this, [](bool) { Mgr::uiMgr()->Close<VipNoAdPanel>(); }});
                                                       }});
    for (Events news : {Events::UpdateProductInfo, Events::RefreshShopPanel}) Listen(news, {this, &VipNoAdPanel::UpdateView});
    Service<IAnalytics>().EventOfDay(FillText(Const::IAP_S, "VIPNoAD"));
    UpdateView();
}

void VipNoAdPanel::UpdateView() {
    const ShopItemInfo* item = ShopModel::Inst()->OnSale(Const::VipAdShopId);
    Need<GameObject>(m_go(), "Root/GetBtn")->SetActive(item && !OfferContents::IsOwned(*item));
    if (!item) return;
    Need<UGUIListAdapter>(m_go(), "Root/ShopPackageItem")->SetData(OfferContents::Of(*item).lines);
    Need<Text>(m_go(), "Root/GetBtn/Cost")->SetText(item->PriceString());
    Need<GameObject>(m_go(), "Root/Discount")->SetActive(item->Discount() > 0);
    Need<Text>(m_go(), "Root/Discount/discount")->SetText(item->DiscountString());
}

void VipNoAdPanel::Close() {
    AppStatic().CanFocusMachine = true;
    UIObject::Close();
}

#include "shop/store/StoreSheet.h"

#include "engine/platform/Device.h"
#include "framework/ui/Panel.h"
#include "shop/packs/GiftPacks.h"
#include "shop/packs/OfferContents.h"
#include "shop/ShopContents.h"
#include "shop/ShopModel.h"

PANEL(StoreSheet)
PANEL_SAMPLE(StoreSheet)

static std::string TitleOf(const ShopItemInfo& item) {
    GiftPack pack = GiftPack::Of(item.ShopId());
    return pack.item ? pack.title : item.GetLocalizationName();
}

// Gift packs use the picture of their panel, and subscriptions the sprite "gift".
static std::string PictureOf(const ShopItemInfo& item) {
    if (GiftPack pack = GiftPack::Of(item.ShopId()); pack.item) return "Main/Chapter/pic_" + pack.theme.name;
    return item.ShopItemType() == ShopItemType::SubscriptionDaily ? "gift" : OfferContents::Of(item).picture;
}

void StoreSheet::Ask(const StoreProduct& product, Callback<void(bool)> answer) {
    auto* sheet = Mgr::uiMgr() ? Mgr::uiMgr()->Add<StoreSheet>() : nullptr;
    if (!sheet) return answer(false);
    sheet->answer_ = std::move(answer);
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByProductId(product.id);
    Need<Image>(sheet->m_go(), "Root/Tile/Icon")->SetSprite(item ? PictureOf(*item) : "gift");
    Need<Text>(sheet->m_go(), "Root/NameTxt")->SetText(item ? TitleOf(*item) : product.id);
    bool areStars = item && item->ShopItemType() == ShopItemType::Star;
    Need<Text>(sheet->m_go(), "Root/DescTxt")->SetText(areStars ? ShopContents::WhatStarsAreFor() : item ? item->GetDesc() : "");
    Need<Text>(sheet->m_go(), "Root/PriceTxt")->SetText(product.priceText);
}
void StoreSheet::ShowSample() { Ask({"tidemill.idle.velm.gem2", 0, 1.99, "$1.99", "USD"}, {}); }

int StoreSheet::GetCurrentSortLayer() { return int(CFramework::eUILayer::StoreSheet); }

void StoreSheet::Init() {
    Need<Button>(m_go(), "Root/BuyBtn")->OnClick().Add({this, [this] {
                                                           isBought_ = true;
                                                           Mgr::uiMgr()->Close<StoreSheet>();
                                                       }});
    Need<Button>(m_go(), "Root/CloseBtn")->OnClick().Add({this, [] { Mgr::uiMgr()->Close<StoreSheet>(); }});
    AwaitBack();
}

// The game ignores the Back key during a purchase, so the store handles it here.
Routine StoreSheet::AwaitBack() {
    co_await Until([] { return Input::KeyPressed(Key::Back); });
    co_await NextFrame();  // wait until the key press has ended: it mustn't close another panel
    if (!IsLeaving()) Mgr::uiMgr()->Close<StoreSheet>();
}

void StoreSheet::Close() {
    UIObject::Close();
    std::exchange(answer_, {})(isBought_);
}

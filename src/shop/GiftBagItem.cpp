#include "shop/GiftBagItem.h"

#include "core/TimeUtils.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"
#include "ui/pieces/PropItem2.h"

void GiftBagItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    Need<UGUIListAdapter>(gameObject, "Content")->SetItemType<PropItem2>();
    Need<Button>(gameObject, "GetBtn")->OnClick().Add({this, [this] {
                                                          if (const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId_)) ShopModel::Inst()->Buy(*item, "GiftBagItem");
                                                      }});
}

void GiftBagItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& item = *param.Get<const ShopItemInfo*>();
    shopId_ = item.ShopId();
    Need<Text>(gameObject(), "Title")->SetText(item.GetLocalizationName());
    Need<Image>(gameObject(), "PropIcon")->SetSprite(item.IconUrl());
    Need<GameObject>(gameObject(), "Hot")->SetActive(item.Discount() > 0);
    Need<Text>(gameObject(), "Hot/HotTitle")->SetText(fmt::format("-{}%", std::lround(item.Discount() * 100)));
    Need<UGUIListAdapter>(gameObject(), "Content")->SetData(item.Props());
    showing_.Stop();
    showing_ = Show(shopId_);
}

// Counts down to the next one, and then sells it.
Routine GiftBagItem::Show(std::string shopId) {
    auto* button = Need<Button>(gameObject(), "GetBtn");
    auto* caption = Need<Text>(gameObject(), "GetBtn/Title");
    for (;;) {
        const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId);
        if (!item) co_return;
        bool canBuy = ShopModel::Inst()->GetShopGiftItemCanBuyById(shopId);
        double left = item->GetRefreshTime();
        button->SetInteractable(canBuy);
        caption->SetText(canBuy ? item->PriceString() : left >= 86400 ? FillText(Localized("Common_BuffDays"), int(left / 86400)) : TimeUtils::GetTimeStrExact(left));
        co_await RealSeconds{1};
        if (!gameObject()) co_return;
    }
}

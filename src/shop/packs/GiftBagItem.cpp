#include "shop/packs/GiftBagItem.h"

#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/tables/ImgNameConst.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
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
    Need<Button>(gameObject, "Tips")->OnClick().Add({this, [this] {
                                                         constexpr int FirstBag = 4;  // number of the first bag in the event UpdateShopTipsView
                                                         EvtDispatcher::Trigger(Events::UpdateShopTipsView, {Need<GameObject>(this->gameObject(), "Tips")->Position(), index_ + FirstBag});
                                                     }});
}

void GiftBagItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& item = *param.Get<const ShopItemInfo*>();
    shopId_ = item.ShopId();
    index_ = at;
    Need<Text>(gameObject(), "TopBg/Title")->SetText(item.GetLocalizationName());
    Need<Image>(gameObject(), "PropIcon")->SetSprite(item.IconUrl());
    size_t theme = size_t(std::clamp(at, 0, 2));
    Need<Image>(gameObject())->SetSprite(ImgNameConst::GiftBagBg[theme]);
    Need<Image>(gameObject(), "TopBg")->SetSprite(ImgNameConst::GiftBagTitle[theme]);
    Need<Image>(gameObject(), "PropIconBg")->SetSprite(ImgNameConst::GiftBagLight[theme]);
    Need<Text>(gameObject(), "Hot/HotTitle")->SetText(item.DiscountString());
    Need<UGUIListAdapter>(gameObject(), "Content")->SetData(item.Props());
    showing_.Stop();
    showing_ = Show(shopId_);
}

// Seconds until the bag can be bought again. A monthly bag comes back on the day whose number is the length of the previous month: April
// has 30 days, so a bag that is bought in May comes back on 30 May. If it is bought on or after that day, or if the month has no such day,
// it comes back on the first of the next month.
static double SecondsLeft(const ShopItemInfo& item) {
    const ProductInfo* bought = ShopModel::Inst()->GetBuyProductTimeById(item.ProductId());
    if (item.RefreshTime() < 30 || !bought) return item.GetRefreshTime();
    DateTime last = TimeUtils::GetDateTime(bought->LastBuyTime), month = last.Date().AddDays(1 - last.Day()), end = month.AddDays(month.AddDays(-1).Day() - 1);
    return end.Month() == last.Month() && end > last ? end.SecondsSince(TimeUtils::GetDateTime()) : item.GetRefreshTime();
}

// Updates the cell each second: counts down, then sells the bag again.
Routine GiftBagItem::Show(std::string shopId) {
    auto* button = Need<Button>(gameObject(), "GetBtn");
    auto* caption = Need<Text>(gameObject(), "GetBtn/Title");
    for (;;) {
        const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId);
        if (!item) co_return;
        double left = SecondsLeft(*item);
        bool canBuy = ShopModel::Inst()->GetShopGiftItemCanBuyById(shopId) || (item->RefreshTime() > 0 && left <= 0);
        button->Object()->SetActive(canBuy || item->RefreshTime() > 0);
        button->SetInteractable(canBuy);
        Need<GameObject>(gameObject(), "Sold")->SetActive(!canBuy);
        for (const char* sign : {"Tips", "StarShine"}) Need<GameObject>(gameObject(), sign)->SetActive(canBuy);
        Need<GameObject>(gameObject(), "Hot")->SetActive(canBuy && item->Discount() > 0);
        caption->SetText(canBuy ? item->PriceString() : left >= 86400 ? FillText(Localized("Common_BuffDays"), int(left / 86400)) : TimeUtils::GetTimeStrExact(left));
        co_await RealSeconds{1};
    }
}

void GiftBagItem::SetSelect(bool isSelect) {
    if (!isSelect) return;
    Tweens::CompleteAll(gameObject());
    Tweens::Scale(gameObject(), 1.1f, 0.2f).SetEase(Ease::Linear).SetLoops(6, Loop::Yoyo);
}

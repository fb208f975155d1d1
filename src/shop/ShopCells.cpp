#include "shop/ShopCells.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "data/tables/ConstStr.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "shop/IAPListenerCom.h"
#include "shop/ShopModel.h"
#include "shop/ShopPanel.h"
#include "ui/pieces/PropItem2.h"

// ---------------------------------------------------------------- sections
void ShopNode::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    Need<UGUIListAdapter>(gameObject, "Inner")->SetItemType<BoxItem>();
    Need<UGUIListAdapter>(gameObject, "Chests")->SetItemType<ChestItem>();
}

void ShopNode::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const auto rows = param.Get<ShopRows>();
    ShopItemType type = rows.at(0)->ShopItemType();
    Need<Text>(gameObject(), "TitleBg/Title")->SetText(Localized(ConstStr::ShopNodeNameKey[size_t(type) - 1]));
    Need<Text>(gameObject(), "TitleBg/Desc")->SetText(Localized(FillText("ShopPanel_{0}Des", EnumName(type))));
    Need<Image>(gameObject(), "TitleBg/IconBg/Icon")->SetSprite(rows[0]->Props().at(0).GetIconUrl());
    bool isChests = type == ShopItemType::Chest;
    Need<GameObject>(gameObject(), "Inner")->SetActive(!isChests);
    Need<GameObject>(gameObject(), "Chests")->SetActive(isChests);
    Need<UGUIListAdapter>(gameObject(), isChests ? "Chests" : "Inner")->SetData(rows);
}

// ---------------------------------------------------------------- goods
void BoxItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    Need<Button>(gameObject, "GetBtn")->OnClick().Add({this, &BoxItem::GetBtnCB});
}

void BoxItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& item = *param.Get<const ShopItemInfo*>();
    std::string amount = StringUtils::GetNumStr(ShopModel::Inst()->GoodsOf(item).at(0).GetBigPropNum());
    bool isIap = item.costType() == ShopItemCostType::Iap;
    bool isTwice = isIap && item.ShopItemType() == ShopItemType::Gem && !ShopModel::Inst()->GetBuyProductTimeById(item.ProductId());
    Need<GameObject>(gameObject(), "Double")->SetActive(isTwice);
    Need<Text>(gameObject(), "Top/Title")->SetText(isTwice ? FillText("{0}<color=#2E8B1E>+{1}</color>", amount, amount) : amount);
    Need<Image>(gameObject(), "PropIcon")->SetSprite(item.IconUrl());
    ShowPrice(item);
}

void BoxItem::ShowPrice(const ShopItemInfo& item) {
    shopId_ = item.ShopId();
    bool isIap = item.costType() == ShopItemCostType::Iap;
    Need<GameObject>(gameObject(), "GetBtn/Price/Icon")->SetActive(!isIap);
    Need<Text>(gameObject(), "GetBtn/Price/Label")->SetText(item.PriceString());
    Need<Button>(gameObject(), "GetBtn")->SetInteractable(isIap || item.Price() <= DataStatic::player()->GetGem());
}

void BoxItem::GetBtnCB() {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId_);
    if (!item) return;
    if (item->costType() == ShopItemCostType::Iap) IAPListenerCom::Inst().BuyProduct(item->ProductId(), "ShopPanel");
    else ShopModel::Inst()->BuyForGems(*item);
}

// ---------------------------------------------------------------- chests
void ChestItem::Init(GameObject* gameObject) {
    BoxItem::Init(gameObject);
    Need<Button>(gameObject, "RewardBtn")->OnClick().Add({this, [] {
                                                              if (auto* item = ShopModel::Inst()->GetShopItemInfoByShopId("FreeChest")) ShopModel::Inst()->WatchForFreeChest(*item);
                                                          }});
}

void ChestItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& item = *param.Get<const ShopItemInfo*>();
    bool isFree = item.costType() == ShopItemCostType::Ad;
    Need<Image>(gameObject(), "Tile/PropIcon")->SetSprite(item.IconUrl());
    Need<Text>(gameObject(), "Desc")->SetText(item.GetLocalizationName());
    Need<GameObject>(gameObject(), "GetBtn")->SetActive(!isFree);
    Need<GameObject>(gameObject(), "RewardBtn")->SetActive(isFree);
    free_.Stop();
    if (isFree) free_ = ShowFree();
    else ShowPrice(item);
}

Routine ChestItem::ShowFree() {
    ShopModel& shop = *ShopModel::Inst();
    int seen = shop.GetWatchADFreeChestToday();
    bool isLeft = seen < ShopModel::_freeBox;
    Text* title = Need<Text>(gameObject(), "RewardBtn/Face/Title");
    Button* button = Need<Button>(gameObject(), "RewardBtn");
    for (double wait; isLeft && (wait = ShopModel::Inst()->SecondsToFreeChest()) > 0;) {
        button->SetInteractable(false);
        title->SetText(TimeUtils::GetTimeStrExact(wait));
        co_await RealSeconds{1};
        if (!gameObject()) co_return;
    }
    button->SetInteractable(isLeft);
    title->SetText(fmt::format("{}/{}", seen, ShopModel::_freeBox));
}

// ---------------------------------------------------------------- offers
void ShopPackageItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    Need<UGUIListAdapter>(gameObject, "Props")->SetItemType<PropItem2>();
    Need<Button>(gameObject, "GetBtn")->OnClick().Add({this, [this] { IAPListenerCom::Inst().BuyProduct(productId_, "ShopPanel"); }});
}

void ShopPackageItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& item = *param.Get<const ShopItemInfo*>();
    productId_ = item.ProductId();
    bool isBag = item.ShopItemType() == ShopItemType::GiftBag, isVip = item.ShopItemType() == ShopItemType::VipNoAD;
    bool isOwned = !isBag && (isVip ? ShopModel::Inst()->HasNoad() : ShopModel::Inst()->HasOfflineManager());
    Need<GameObject>(gameObject(), "Desc")->SetActive(!isBag);
    Need<GameObject>(gameObject(), "Props")->SetActive(isBag);
    if (isBag) Need<UGUIListAdapter>(gameObject(), "Props")->SetData(item.Props());
    bool isDiscounted = item.Discount() > 0 && !isOwned;
    Need<GameObject>(gameObject(), "Discount")->SetActive(isDiscounted);
    Need<Text>(gameObject(), "Discount/discount")->SetText(fmt::format("-{}%", std::lround(item.Discount() * 100)));
    Need<Text>(gameObject(), "Title")->SetText(item.GetLocalizationName());
    Need<Text>(gameObject(), "Desc")->SetText(Localized(isVip ? "ShopPanel_VipNoADDes" : "ShopPanel_OffLineManagerDes"));
    Need<Image>(gameObject(), "Tile/VipMan")->SetSprite(item.IconUrl());
    Need<GameObject>(gameObject(), "GetBtn")->SetActive(!isOwned);
    Need<GameObject>(gameObject(), "SoldOut")->SetActive(isOwned);
    Need<Text>(gameObject(), "GetBtn/Title")->SetText(item.PriceString());
}

// ---------------------------------------------------------------- tabs
void NavItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    const ShopItemInfo& first = *param.Get<const ShopItemInfo*>();
    shopId_ = first.ShopId();
    Need<Image>(gameObject(), "Icon")->SetSprite(first.Props().at(0).GetIconUrl());
}
void NavItem::OnClickItem() { ShopPanel::NavTo(shopId_); }

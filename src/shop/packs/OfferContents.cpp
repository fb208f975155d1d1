#include "shop/packs/OfferContents.h"

#include "data/tables/Const.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"
#include "ui/pieces/Wallet.h"
#include "ui/pieces/WorldGoods.h"

using Line = PropItem3Info;

// ---------------------------------------------------------------- contents
static OfferContents Bag(const ShopItemInfo& item) {
    std::vector<Line> chests;
    for (const PropInfo& prop : item.Props())
        chests.push_back({fmt::format("×{}", prop.PropNum), WorldGoodsPicture(prop)});
    OfferContents bag{item.GetLocalizationName(), item.IconUrl(), {{PropItemSetInfo::IconAndText, "", chests}}};
    static constexpr std::string_view names[] = {"DailyChestsPackage", "SuperChestsPackage", "EpicChestsPackage"};
    for (size_t i = 0; i < std::size(names); ++i) {
        if (item.ShopId().find(names[i]) == std::string::npos) continue;
        bag.lines.push_back({PropItemSetInfo::TextOnly, Localized(fmt::format("ShopPanel_GiftBag{}", i + 1)), {}});
        bag.picture = fmt::format("ShopOffersManager/package_{}", i + 1);
    }
    return bag;
}

static OfferContents Partner(const char* title, const char* picture, std::vector<Line> lines) {
    return {Localized(title), picture, {{PropItemSetInfo::IconAndTextList, "", std::move(lines)}}};
}

OfferContents OfferContents::Of(const ShopItemInfo& item) {
    auto with = [](const char* key, auto number) { return FillText(Localized(key), number); };
    auto percent = [](float share) { return int(std::lround(share * 100)); };
    switch (item.ShopItemType()) {
        case ShopItemType::GiftBag: return Bag(item);
        case ShopItemType::VipNoAD:
            return Partner("ShopPanel_VIPCLUB", "ShopOffersManager/VipNoAD",
                           {{Localized("ShopPanel_NOADS"), "ShopAtlas/ic_no_ad"},
                            {with("ShopPanel_NOADS_ADD1", percent(Const::NoAdsOrderBuff - 1)), Wallet::Of(ePropId::Money).picture},
                            {with("ShopPanel_NOADS_ADD2", percent(Const::NoAdsOrderBuff - 1)), Wallet::Of(ePropId::Money).picture}});
        case ShopItemType::OffLineManager:
            return Partner("ShopPanel_OfflineManagerSubDes", "ShopOffersManager/OffLineManager",
                           {{Localized("ShopPanel_OFFLINEDesc1"), "hourglass"}, {Localized("ShopPanel_OFFLINEDesc2"), Wallet::Of(ePropId::Money).picture}});
        case ShopItemType::TownBusinessPartner:
            return Partner("ShopPanel_TownManagerSubDes", "ShopOffersManager/TownBusinessPartner",
                           {{Localized("ShopPanel_TownManagerFreeChest"), "ShopChestAtlas/chest_05"},
                            {Localized("ShopPanel_TownManagerFreeCPoint"), Wallet::Of(ePropId::ConstructionPoints).picture},
                            {with("ShopPanel_TownManager_Income", percent(Const::TownPartnerIncome - 1)), Wallet::Of(ePropId::TownMoney).picture}});
        case ShopItemType::SantaClaus:
            return Partner("ShopPanel_SantaClaus", "ShopOffersManager/SantaClaus",
                           {{Localized("ShopPanel_SantaClaus_Income"), Wallet::Of(ePropId::ChristmasMoney).picture},
                            {with("ShopPanel_NOADS_ADD1", percent(Const::ChristmasPartnerIncome - 1)), Wallet::Of(ePropId::ChristmasMoney).picture},
                            {with("ShopPanel_SantaClaus_Order", percent(1 - Const::ChristmasPartnerOrderTime)), "ManagerTC/ic_data_frequency"}});
        case ShopItemType::NetFishPartner:
            return Partner("ShopPanel_NetFishPartnerSubDes", "ShopOffersManager/NetFishPartner",
                           {{with("ShopPanel_NetFishPartnerFreeTicket", Const::NetFishVipPartnerTicket), Wallet::Of(ePropId::NetFishTicket).picture},
                            {with("ShopPanel_NetFishPartnerEvaluation", Const::NetFishVipPartnerEvaluation), "medal"},
                            {with("ShopPanel_NetFishPartnerGem", Const::NetFishVipPartnerGem), "Common/ic_dem_blackborder"}});
        default: return {item.GetLocalizationName(), item.IconUrl(), {}};
    }
}

bool OfferContents::IsOwned(const ShopItemInfo& item) { return !item.Props().empty() && ShopModel::Inst()->Owns(ePropId(item.Props()[0].PropId)); }

// ---------------------------------------------------------------- rows
void PropItem3::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    auto line = param.Get<PropItem3Info>();
    Need<Image>(gameObject(), "Image")->SetSprite(line.Sprite);
    Need<Text>(gameObject(), "Num")->SetText(line.Text);
}

void PropItemSet::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    for (const char* list : {"PropItem_1", "PropItem_3"}) Need<UGUIListAdapter>(gameObject, list)->SetItemType<PropItem3>();
}

void PropItemSet::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    auto set = param.Get<PropItemSetInfo>();
    using Set = PropItemSetInfo;
    Need<GameObject>(gameObject(), "PropItem_1")->SetActive(set.type == Set::IconAndText);
    Need<GameObject>(gameObject(), "PropItem_2")->SetActive(set.type == Set::TextOnly || set.type == Set::TextAndNoAd);
    Need<GameObject>(gameObject(), "PropItem_3")->SetActive(set.type == Set::IconAndTextList);
    Need<GameObject>(gameObject(), "PropItem_2/NoAd")->SetActive(set.type == Set::TextAndNoAd);
    auto* line = Need<Text>(gameObject(), "PropItem_2/Desc");
    line->Object()->Rect()->SetWidth(set.type == Set::TextAndNoAd ? 275 : 424);  // narrower beside the NoAd picture
    line->SetText(set.desc);
    if (!set.prop3Infos.empty()) Need<UGUIListAdapter>(gameObject(), set.type == Set::IconAndText ? "PropItem_1" : "PropItem_3")->SetData(set.prop3Infos);
}

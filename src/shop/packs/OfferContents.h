#pragma once
// Contents of an offer, as the shop and other panels show them: its name, its picture, and lines with its items.
//
//     list->SetItemType<PropItemSet>();
//     list->SetData(OfferContents::Of(item).lines);
#include "framework/ui/widgets/BaseItemAdapter.h"

class ShopItemInfo;

struct PropItem3Info {
    std::string Text, Sprite;
};

// One part of what an offer contains: items beside each other with their numbers, a text, or a list of benefits.
struct PropItemSetInfo {
    enum PropItemType { IconAndText, TextOnly, TextAndNoAd, IconAndTextList } type = TextOnly;
    std::string desc;
    std::vector<PropItem3Info> prop3Infos;
};

struct OfferContents {
    std::string title, picture;
    std::vector<PropItemSetInfo> lines;
    static OfferContents Of(const ShopItemInfo& item);
    static bool IsOwned(const ShopItemInfo& item);  // always false except for the VIP club, offline manager, partners and passes
};

class PropItem3 : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // param: PropItem3Info
};

class PropItemSet : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: PropItemSetInfo
};

#pragma once
// The shop's rows: a section with its goods, a cell for each of them, an offer, and a tab.
#include "engine/time/Routine.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "shop/ShopContents.h"
#include "shop/VideoOffer.h"

class ShopNode : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // ShopRows of one kind
    void SetSelect(bool isSelect) override;                       // the thing that was asked for leaps

private:
    void ChooseCells(ShopItemType type);
    void ShowTexts(ShopItemType type);
    void OnClickTopGetBtn();   // others at once, for gems
    Routine CountTownGoods();  // until others come at midnight
    bool hasCells_ = false;
    ShopRows rows_;
    Routine counting_;
};

// A tap pays for what the cell shows at that moment; the answer of the store or a video comes to the shop, not to the cell.
class BoxItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*
    void SetSelect(bool isSelect) override;

protected:
    const ShopItemInfo* Item() const;
    virtual void ShowGoods(const ShopItemInfo& item);

private:
    void ShowPrice(const ShopItemInfo& item);
    void ShowGift(int left);  // of the town's partner
    Routine ShowVideo(VideoOffer offer);  // counts down to the next free one
    void GetBtnCB();
    void OnClickDisItem();
    int id_ = 0;
    Routine free_;
};

class ChestItem : public BoxItem {
public:
    void Init(GameObject* gameObject) override;

protected:
    void ShowGoods(const ShopItemInfo& item) override;
};

class ShopPackageItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*
    void SetSourcePage(std::string page) { sourcePage_ = std::move(page); }

private:
    Routine Stamp(GameObject& stamp);
    void ShowTime(const ShopItemInfo& item);
    Routine Count();
    std::string shopId_, sourcePage_ = "ShopPanel";
    Routine counting_;
};

class NavItem : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // a ShopTab
    void OnClickItem() override;

private:
    std::string shopId_;
};

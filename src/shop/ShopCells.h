#pragma once
// Cells of the shop's lists: a section with its goods, one item of goods, a chest, an offer and a tab.
#include "engine/time/Routine.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "shop/ShopContents.h"
#include "shop/VideoOffer.h"

class ShopNode : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // param: ShopRows of one ShopItemType
    void SetSelect(bool isSelect) override;                       // pulses the cell that ShopModel::PointOut() chose

private:
    void ChooseCells(ShopItemType type);
    void ShowTexts(ShopItemType type);
    void OnClickTopGetBtn();   // replaces the town's goods of the day, for gems
    Routine CountTownGoods();  // counts down to midnight, when the town's goods change
    bool hasCells_ = false;
    ShopRows rows_;
    Routine counting_;
};

// One item and its price. A tap pays for what the cell shows at that moment. The results of purchases and videos go to the shop, not to the
// cell, which may show something else by then.
class BoxItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: const ShopItemInfo*
    void SetSelect(bool isSelect) override;

protected:
    const ShopItemInfo* Item() const;
    virtual void ShowGoods(const ShopItemInfo& item);

private:
    void ShowPrice(const ShopItemInfo& item);
    void ShowGift(int left);              // left: free items that the town's partner still gives today
    Routine ShowVideo(VideoOffer offer);  // updates the video button and its countdown each second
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
    void UpdateView(int index, const ItemValue& param) override;  // param: const ShopItemInfo*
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
    void UpdateView(int index, const ItemValue& param) override;  // param: a ShopTab
    void OnClickItem() override;

private:
    std::string shopId_;
};

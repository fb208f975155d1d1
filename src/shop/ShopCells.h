#pragma once
// The shop's rows: a section with its goods, a cell for each of them, an offer, and a tab.
#include "engine/time/Routine.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ShopItemInfo;
using ShopRows = std::vector<const ShopItemInfo*>;  // the shop's own, asked for anew at each refresh

class ShopNode : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // ShopRows of one kind
};

class BoxItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*

protected:
    void ShowPrice(const ShopItemInfo& item);

private:
    void GetBtnCB();
    std::string shopId_;
};

class ChestItem : public BoxItem {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;

private:
    Routine ShowFree();  // counts down to the next free one
    Routine free_;
};

class ShopPackageItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*

private:
    std::string productId_;
};

class NavItem : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*: where it leads
    void OnClickItem() override;

private:
    std::string shopId_;
};

#pragma once
// A bag that can be bought a few times a day or a month: what is in it, and its price, or when it can be bought again. The first three
// places of a list have colours of their own.
#include "engine/time/Routine.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class GiftBagItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*
    void SetSelect(bool isSelect) override;

private:
    Routine Show(std::string shopId);
    std::string shopId_;
    int index_ = -1;
    Routine showing_;
};

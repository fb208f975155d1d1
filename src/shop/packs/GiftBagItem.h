#pragma once
// A gift bag: its contents, and its price or the time until it can be bought again. The first three cells of a list have different colours.
#include "engine/time/Routine.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class GiftBagItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: const ShopItemInfo*
    void SetSelect(bool isSelect) override;

private:
    Routine Show(std::string shopId);
    std::string shopId_;
    int index_ = -1;
    Routine showing_;
};

#pragma once
// The card of the daily gifts: what a subscriber gets, how far he is, and the way to become one.
#include "framework/ui/widgets/BaseItemAdapter.h"

class ShopSubscriptionItem : public BaseItemAdapter {
public:
    explicit ShopSubscriptionItem(GameObject* card) { Init(card); }
    void Init(GameObject* gameObject) override;
    void RefreshUI();
    void SetSourcePage(std::string page) { sourcePage_ = std::move(page); }

private:
    void ShowMilestone(int index);
    void OnClickGetBtn();
    void OnClickDetailBtn();
    std::string sourcePage_ = "ShopPanel";
};

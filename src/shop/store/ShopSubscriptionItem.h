#pragma once
// The card of the subscription: its gifts, the player's progress, and the button to subscribe.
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

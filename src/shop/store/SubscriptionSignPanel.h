#pragma once
// The subscription's card as a panel of its own. It may open when the game starts or a new day begins.
#include <memory>

#include "framework/ui/UIObject.h"

class ShopSubscriptionItem;

class SubscriptionSignPanel : public CFramework::UIObject {
public:
    SubscriptionSignPanel();
    ~SubscriptionSignPanel() override;
    void Init() override;
    void Close() override;

private:
    std::unique_ptr<ShopSubscriptionItem> m_ShopSubscriptionItem;
};

#pragma once
// The subscriber's daily gifts on their own, when play begins.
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

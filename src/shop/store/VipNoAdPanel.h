#pragma once
// Sells the VIP club: rewards without videos, and more income.
#include "framework/ui/UIObject.h"

class VipNoAdPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::VipNoAdPanel); }
    void Init() override;
    void Close() override;

private:
    void UpdateView();
};

#pragma once
// Sells the VIP club: rewards without videos, and more income.
#include "framework/ui/UIObject.h"

class VipNoAdPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9702; }
    void Init() override;
    void Close() override;

private:
    void UpdateView();
};

#pragma once
// The piggy bank: what it holds, how it fills, the offer to open it from half full on, and once it is full that of a larger one.
#include "framework/ui/UIObject.h"

class ShopItemInfo;

class DiamondCollectionPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void UpdateUI();
    void UpdateTimer();
    void ShowRules();
    static const ShopItemInfo* Opening();
    static const ShopItemInfo* Upgrade();  // none at the last level
    static void Buy(const ShopItemInfo* item);
};

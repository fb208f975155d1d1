#pragma once
// The piggy bank: its contents, how it fills, an offer to open it once it is half full, and an offer of a larger one once it is full.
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
    static const ShopItemInfo* OpeningItem();
    static const ShopItemInfo* Upgrade();  // null at the last level
    static void Buy(const ShopItemInfo* item);
};

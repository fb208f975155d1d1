#pragma once
// The shop: offers on top, then a section for each kind of goods, and tabs that scroll to them.
#include "framework/ui/UIObject.h"

class ShopItemInfo;
class ShopPanelCom;

class ShopPanel : public CFramework::UIObject {
public:
    // Opens it at a thing by its shop id, or at the top.
    static void OpenUI(const std::string& shopId = {}, const std::string& sourcePage = {});
    static void NavTo(const std::string& shopId);  // in the open shop
    static void ShowSample() { OpenUI(); }
    void Init() override;
    void Close() override;
    void JumpTo(const std::string& shopId);

private:
    void RefreshShopProps();
    Ref<ShopPanelCom> m_panel;
    std::vector<std::vector<const ShopItemInfo*>> shopItemInfos;  // the sections in their order
};

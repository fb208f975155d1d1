#pragma once
// The shop: offers on top, then a section for each kind of goods, and tabs that scroll to them. Each world has goods of its own.
#include <memory>

#include "framework/ui/UIObject.h"
#include "shop/ShopContents.h"

class ShopPanelCom;
class ShopSubscriptionItem;

class ShopPanel : public CFramework::UIObject {
public:
    // Opens it at a thing by its shop id, or at the top.
    static void OpenUI(const std::string& shopId = {}, const std::string& sourcePage = {});
    static void NavTo(const std::string& shopId);  // in the open shop
    static void ShowSample() { OpenUI(); }
    ShopPanel();
    ~ShopPanel() override;
    void Init() override;
    void Close() override;
    void JumpTo(const std::string& shopId);

private:
    void RefreshShopProps();
    void ShowSeason();
    void ShowHolidayTime();
    void AddTownDebrisItem(const EventArgs& args);
    Ref<ShopPanelCom> m_panel;
    std::unique_ptr<ShopSubscriptionItem> m_ShopSubscriptionItem;
    ShopContents contents_;
    std::string showShopId_;  // what it was opened for, until it has been shown
};

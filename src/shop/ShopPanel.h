#pragma once
// The shop: offers at the top, then a section for each type of goods, and tabs that scroll to them. The goods depend on the world.
#include <memory>

#include "framework/ui/UIObject.h"
#include "shop/ShopContents.h"

class ShopPanelCom;
class ShopSubscriptionItem;

class ShopPanel : public CFramework::UIObject {
public:
    // Opens the shop at the item with this shop id, or at the top.
    static void OpenUI(const std::string& shopId = {}, const std::string& sourcePage = {});
    static void NavTo(const std::string& shopId);  // scrolls the open shop to this item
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
    std::string showShopId_;  // the item to show; cleared once it is shown, except the offline manager
};

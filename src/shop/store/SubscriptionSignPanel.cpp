#include "shop/store/SubscriptionSignPanel.h"

#include "core/Events.h"
#include "framework/ui/Panel.h"
#include "shop/store/ShopSubscriptionItem.h"
#include "ui/dialogs/ActivityManager.h"

PANEL(SubscriptionSignPanel)

SubscriptionSignPanel::SubscriptionSignPanel() = default;
SubscriptionSignPanel::~SubscriptionSignPanel() = default;

void SubscriptionSignPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_ShopSubscriptionItem = std::make_unique<ShopSubscriptionItem>(Need<GameObject>(m_go(), "ShopSubscriptionItem"));
    m_ShopSubscriptionItem->SetSourcePage("SubscriptionSignPanel");
    m_ShopSubscriptionItem->RefreshUI();
    Need<Button>(m_go(), "ShopSubscriptionItem/Top/CloseBtn")->OnClick().Add({this, [] { Mgr::uiMgr()->Close<SubscriptionSignPanel>(); }});
    for (Events news : {Events::OnGetSubscriptionDailyReward, Events::UpdateProductInfo}) Listen(news, {this, [this] { m_ShopSubscriptionItem->RefreshUI(); }});
}

// Opens the next gift or offer of the day, if there is one.
void SubscriptionSignPanel::Close() {
    ActivityManager::Inst().NextActivityUI();
    UIObject::Close();
}

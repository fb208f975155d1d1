#include "app/VideoOffers.h"

#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "ui/hud/AddBuffPanel.h"
#include "ui/hud/BuffOffers.h"
#include "ui/hud/MainPanel.h"
#include "ui/dialogs/MoneyPanel.h"
#include "ui/dialogs/VIPPanel.h"
#include "ui/hud/VipArrivals.h"
#include "world/logistics/WareHouseCom.h"

static BuffType BuffOf(eADType type) { return type == eADType::Accel ? BuffType::Accel : BuffType::Double; }
static EVipType VisitorOf(eADType type) { return type == eADType::VIP ? EVipType::VipShip : EVipType::Helicopter; }

bool VideoOffers::IsShown(eADType type) {
    if (type == eADType::Accel || type == eADType::Double) return BuffOffers::Current() && BuffOffers::Current()->IsShown(BuffOf(type));
    auto* hud = Mgr::uiMgr()->Get<MainPanel>();
    return hud && hud->GetVipArrivals().IsShown(VisitorOf(type));
}

bool VideoOffers::Open(eADType type) {
    if (type == eADType::FreeMoney) MoneyPanel::AddMoneyPanel();
    else if (type == eADType::Accel || type == eADType::Double) AddBuffPanel::OpenPanel(BuffOf(type));
    else if (type == eADType::VIP) VIPPanel::OpenVipPannel(EVipType::VipShip);
    else if (auto* store = Scenes::FindFirst<WareHouseCom>()) VIPPanel::OpenVipPannel(EVipType::Helicopter, store->GetCurrentHelicopterReward());
    else return false;
    return true;
}

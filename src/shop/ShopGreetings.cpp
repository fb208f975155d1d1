// What the shop may show when the game starts or a new day begins: the subscription, the VIP club and the discounted offer.
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/ITutorials.h"
#include "services/AppUtils.h"
#include "shop/packs/RecommendedPanel.h"
#include "shop/ShopModel.h"
#include "shop/store/Subscription.h"
#include "shop/store/SubscriptionSignPanel.h"
#include "shop/store/VipNoAdPanel.h"
#include "ui/dialogs/ActivityManager.h"

// Does nothing if the player can't buy the discounted offer. Otherwise opens it, or the holiday promotion while there is one.
static bool OfferBag() {
    const ShopItemInfo* item = ShopModel::Inst()->DiscountedOffer();
    if (!item) return false;
    if (AppUtils::IsInHolidayPromotion()) RecommendedPanel::OpenHolidayPromotion();
    else RecommendedPanel::OpenByShopInfo(*item, true);
    return true;
}

static const Greeting sign(ActivityType::SubscriptionSign, [] {
    if (!Service<ITutorials>().HasFinishShopTutorial() || !Subscription::Product()) return false;
    bool isOffer = !Subscription::IsActive() && DataStatic::playerRecord()->CanSignup();
    return (Subscription::CanClaim() || isOffer) && Mgr::uiMgr()->Add<SubscriptionSignPanel>();
});

static const Greeting club(ActivityType::Vip, [] {
    ShopModel& shop = *ShopModel::Inst();
    if (shop.HasNoad()) return false;
    bool isSale = AppUtils::IsInHolidayPromotion(), isCheaper = shop.DiscountedType() == 1;
    if (isSale) RecommendedPanel::OpenHolidayPromotion();
    return isSale || (isCheaper && OfferBag()) || Mgr::uiMgr()->Add<VipNoAdPanel>();
});

static const Greeting bag(ActivityType::GiftBag, &OfferBag);

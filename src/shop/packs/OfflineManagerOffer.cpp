#include "shop/packs/OfflineManagerOffer.h"

#include "core/EvtDispatcher.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "framework/AppStatic.h"
#include "models/neighbours/ITutorials.h"
#include "services/AppUtils.h"
#include "shop/packs/OfferContents.h"
#include "shop/ShopCells.h"
#include "shop/ShopModel.h"

FIELDS_OF(OfflineManagerOffer, PanelView, page_)

OfflineManagerOffer::OfflineManagerOffer() = default;
OfflineManagerOffer::~OfflineManagerOffer() = default;

void OfflineManagerOffer::Start() {
    row_ = std::make_unique<ShopPackageItem>();
    row_->Init(Need<GameObject>(Object(), "Row"));
    row_->SetSourcePage(page_);
    for (Events news : {Events::UpdateProductInfo, Events::RefreshShopPanel}) EvtDispatcher::AddListener(news, {this, &OfflineManagerOffer::Show}, false);
    Show();
}

void OfflineManagerOffer::Show() {
    ShopModel& shop = *ShopModel::Inst();
    bool isCheaper = AppUtils::IsInHolidayPromotion() || shop.DiscountedShopId() == Const::OfflineManDiscountedShopId;
    const ShopItemInfo* item = shop.GetShopItemInfoByShopId(AppStatic().GameType == GameType::Town ? "BusinessPartner"
                                                            : isCheaper                            ? Const::OfflineManDiscountedShopId
                                                                                                   : Const::OfflineManShopId);
    bool isOffered = item && !OfferContents::IsOwned(*item) && Ask<ITutorials>().HasFinishShopTutorial();
    Need<GameObject>(Object(), "Row")->SetActive(isOffered);
    if (isOffered) row_->UpdateView(0, item);
}

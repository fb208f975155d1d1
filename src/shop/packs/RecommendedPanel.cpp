#include "shop/packs/RecommendedPanel.h"

#include "core/Events.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "services/AppUtils.h"
#include "shop/packs/OfferContents.h"
#include "shop/ShopModel.h"
#include "shop/ShopPanel.h"

PANEL(RecommendedPanel)
PANEL_SAMPLE(RecommendedPanel)

void RecommendedPanel::OpenByShopInfo(const ShopItemInfo& item, bool isStartEnter) {
    auto* panel = Mgr::uiMgr()->Add<RecommendedPanel>();
    if (!panel) return;
    panel->isStartEnter_ = isStartEnter;
    panel->InitView(item);
}

void RecommendedPanel::OpenHolidayPromotion() {
    auto* panel = Mgr::uiMgr()->Add<RecommendedPanel>();
    if (!panel) return;
    panel->isStartEnter_ = true;
    panel->end_ = TimeUtils::GetDateTime().AddSeconds(AppUtils::GetHolidayPromotionLeftTime());
    Need<GameObject>(panel->m_go(), "Root")->SetActive(false);
    Need<GameObject>(panel->m_go(), "HolidayRoot")->SetActive(true);
    panel->UpdateTime();
}

void RecommendedPanel::ShowSample() {
    if (const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId("DiscountedEpicChestsPackage")) OpenByShopInfo(*item, false);
}

void RecommendedPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    Need<UGUIListAdapter>(m_go(), "Root/Inner")->SetItemType<PropItemSet>();
    for (const char* path : {"Root/CloseBtn", "HolidayRoot/CloseBtn"})
        Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecommendedPanel>(); }});
    Need<Button>(m_go(), "HolidayRoot/GoBtn")->OnClick().Add({this, [] {
                                                                 Mgr::uiMgr()->Close<RecommendedPanel>();
                                                                 ShopPanel::OpenUI({}, "RecommendedPanel");
                                                             }});
    Need<Button>(m_go(), "Root/BuyBtn")->OnClick().Add({this, [this] {
                                                           if (const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId_))
                                                               ShopModel::Inst()->Buy(*item, "RecommendedPanel", {this, [](bool) { Mgr::uiMgr()->Close<RecommendedPanel>(); }});
                                                       }});
    SupportBehavior::AddUpdateAction({this, &RecommendedPanel::OnFrame});
    Listen(Events::RefreshShopPanel, {this, &RecommendedPanel::OnShopChanged});
}

// Closes the panel if the player has bought the same item in the shop, which opens above it.
void RecommendedPanel::OnShopChanged() {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(shopId_);
    if (item && (OfferContents::IsOwned(*item) || !ShopModel::Inst()->GetShopGiftItemCanBuyById(shopId_))) Mgr::uiMgr()->Close<RecommendedPanel>();
}

// For discounted items, CurCost shows the price of the same item without the discount.
void RecommendedPanel::InitView(const ShopItemInfo& item) {
    shopId_ = item.ShopId();
    double seconds = item.GetRefreshTime();
    end_ = seconds > 0 ? std::optional(TimeUtils::GetDateTime().AddSeconds(seconds)) : std::nullopt;
    OfferContents offer = OfferContents::Of(item);
    Need<GameObject>(m_go(), "Root")->SetActive(true);
    Need<GameObject>(m_go(), "HolidayRoot")->SetActive(false);
    Need<Text>(m_go(), "Root/Title")->SetText(offer.title);
    Need<Image>(m_go(), "Root/Reward/RewardIcon")->SetSprite(offer.picture);
    Need<UGUIListAdapter>(m_go(), "Root/Inner")->SetData(offer.lines);
    Need<Text>(m_go(), "Root/HotImg/HotTitle")->SetText(item.DiscountString());
    Need<Text>(m_go(), "Root/BuyBtn/BuyTitle")->SetText(item.PriceString());
    const ShopItemInfo* full = shopId_.starts_with("Discounted") ? ShopModel::Inst()->GetShopItemInfoByShopId(shopId_.substr(10)) : nullptr;
    Need<Text>(m_go(), "Root/CurCostBg/CurCost")->SetText(full ? full->PriceString() : item.GetCurPriceStr());
    Need<GameObject>(m_go(), "Root/CurCostBg")->SetActive(item.Discount() > 0);
    Need<GameObject>(m_go(), "Root/HotImg")->SetActive(item.Discount() > 0);
    UpdateTime();
}

void RecommendedPanel::UpdateTime() {
    double left = end_ ? std::max(end_->SecondsSince(TimeUtils::GetDateTime()), 0.0) : 0;
    const char* place = shopId_.empty() ? "HolidayRoot/TitleBg" : "Root/TitleBg";
    Need<GameObject>(m_go(), place)->SetActive(end_.has_value());
    Need<Text>(m_go(), std::string(place) + "/EndTime")->SetText(shopId_.empty() ? TimeUtils::GetTimeStrForBlackFriday(left) : TimeUtils::GetTimeStrExact(left));
}

void RecommendedPanel::OnFrame() {
    if (!end_) return;
    UpdateTime();
    if (*end_ <= TimeUtils::GetDateTime()) Mgr::uiMgr()->Close<RecommendedPanel>();
}

void RecommendedPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &RecommendedPanel::OnFrame});
    if (isStartEnter_) AppStatic().CanFocusMachine = true;
    UIObject::Close();
}

#include "shop/piggy/DiamondCollectionPanel.h"

#include "core/Events.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "shop/piggy/DiamondCollectionModel.h"
#include "shop/ShopModel.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/pieces/FoldingHelp.h"

PANEL(DiamondCollectionPanel)

static DiamondCollectionModel& Bank() { return DiamondCollectionModel::Inst(); }

const ShopItemInfo* DiamondCollectionPanel::OpeningItem() { return ShopModel::Inst()->GetShopItemInfoByShopId(Const::PiggyBankOpenShopId); }
const ShopItemInfo* DiamondCollectionPanel::Upgrade() {
    if (Bank().IsMaxLv()) return nullptr;
    return ShopModel::Inst()->GetShopItemInfoByShopId(Bank().Lv() == 1 ? Const::PiggyBankUpgradeShopId : Const::PiggyBankSecondUpgradeShopId);
}
void DiamondCollectionPanel::Buy(const ShopItemInfo* item) {
    if (item) ShopModel::Inst()->Buy(*item, "DiamondCollectionPanel");
}

void DiamondCollectionPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    auto on = [this](const char* path, Callback<void()> tapped) { Need<Button>(m_go(), path)->OnClick().Add(std::move(tapped)); };
    on("Root/CloseBtn", {this, [] { Mgr::uiMgr()->Close<DiamondCollectionPanel>(); }});
    on("Root/Detail", {this, &DiamondCollectionPanel::ShowRules});
    on("Root/Bottom/OpenButton", {this, [] { Buy(OpeningItem()); }});
    on("Root/Bottom/LvUpButton", {this, [] { Buy(Upgrade()); }});
    for (Events news : {Events::OnUpdateUI, Events::OnUpdateDiamondCollectPanel, Events::UpdateProductInfo}) Listen(news, {this, &DiamondCollectionPanel::UpdateUI});
    SupportBehavior::AddUpdateAction({this, &DiamondCollectionPanel::UpdateTimer});
    int held = Bank().CurrentDiamond(), capacity = Bank().Capacity();
    if (held >= capacity / 2) Service<IAnalytics>().EventOfDay(FillText(Const::IAP_S, held >= capacity ? "PiggybankFull" : "PiggybankNotfull"));
    UpdateUI();
}

void DiamondCollectionPanel::UpdateUI() {
    int held = Bank().CurrentDiamond(), capacity = Bank().Capacity();
    bool isFull = Bank().CanLevelUp();
    auto show = [this](const char* path, bool isShown) { Need<GameObject>(m_go(), path)->SetActive(isShown); };
    auto say = [this](const char* path, const std::string& text) { Need<Text>(m_go(), path)->SetText(text); };
    auto price = [](const ShopItemInfo* item) { return item ? item->PriceString() : Localized("Common_DefaultPriceInfo"); };
    Need<Image>(m_go(), "Root/Center/Piggy")->SetSprite(fmt::format("Main/Piggy/pic_piggy_lv0{}", Bank().Lv()));
    say("Root/Center/Lv/Text", FillText(Localized("Common_Lv"), fmt::format("{:02}", Bank().Lv())));
    say("Root/Center/Line/Num", std::to_string(held));
    Need<Bar>(m_go(), "Root/Bottom/MainSlider")->SetValue(float(held) / float(std::max(capacity, 1)));
    say("Root/Bottom/MainSlider/MiddleGemNum", std::to_string(capacity / 2));
    say("Root/Bottom/MainSlider/RightGemNum", std::to_string(capacity));
    show("Root/Center/Timer", isFull);
    say("Root/Bottom/Require", isFull ? Localized("DiamondCollectionPanel_Full") : FillText(Localized("DiamondCollectionPanel_BreakB"), capacity / 2));
    Need<Button>(m_go(), "Root/Bottom/OpenButton")->SetInteractable(held >= capacity / 2);
    say("Root/Bottom/OpenButton/Title", FillText(Localized("DiamondCollectionPanel_OpenFor"), price(OpeningItem())));
    constexpr float Height = 668, UpgradeHeight = 102;
    bool hasUpgrade = isFull && Upgrade();
    show("Root/Bottom/LvUpButton", hasUpgrade);
    Need<GameObject>(m_go(), "Root")->MakeRect()->SetHeight(Height + (hasUpgrade ? UpgradeHeight : 0));
    say("Root/Bottom/LvUpButton/Title", FillText(Localized("DiamondCollectionPanel_UpgradeFor"), price(Upgrade())));
    say("Root/Bottom/LvUpButton/Gain/Num", std::to_string(Bank().NextLvCapacity()));
    if (hasUpgrade) Need<FoldingHelp>(m_go(), "Root/Bottom/LvUpButton/LvUpDetail")->Say({FillText(Localized("DiamondCollectionPanel_UpgradeHelp"), Bank().NextLvCapacity())});
    UpdateTimer();
}

void DiamondCollectionPanel::UpdateTimer() {
    if (!Bank().CanLevelUp()) return;
    double left = std::max(Bank().BuyEndTime().SecondsSince(TimeUtils::GetDateTime()), 0.0);
    Need<Text>(m_go(), "Root/Center/Timer/Num")->SetText(TimeUtils::GetTimeStrExact(left));
}

void DiamondCollectionPanel::ShowRules() {
    using M = DiamondCollectionModel;
    auto capacity = [](int level) { return M::MaxCapcity[std::clamp(level, 1, 3) - 1]; };
    std::vector<std::string> rules{FillText(Localized("DiamondCollectionPanel_Desc1"), Bank().Lv(), capacity(Bank().Lv()))};
    if (!Bank().IsMaxLv()) rules.push_back(FillText(Localized("DiamondCollectionPanel_Desc2"), capacity(Bank().Lv() + 1)));
    rules.push_back(FillText(Localized("DiamondCollectionPanel_Desc3"), M::VIP_REWARD_COUNT));
    rules.push_back(FillText(Localized("DiamondCollectionPanel_Desc4"), M::DIAMOND_REWARD_COUNT));
    rules.push_back(FillText(Localized("DiamondCollectionPanel_Desc5"), 10));
    rules.push_back(Localized("DiamondCollectionPanel_Desc6"));
    SailingAdventureToastPanel::OpenPanel(Localized("DiamondCollectionPanel_Title"), rules);
}

void DiamondCollectionPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &DiamondCollectionPanel::UpdateTimer});
    UIObject::Close();
}

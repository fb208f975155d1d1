#include "shop/store/ShopSubscriptionItem.h"

#include "engine/assets/Settings.h"
#include "engine/platform/Device.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"
#include "shop/store/Subscription.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/pieces/PropItem2.h"
#include "ui/pieces/WorldGoods.h"

void ShopSubscriptionItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    auto on = [&](const char* path, Callback<void()> tapped) { Need<Button>(gameObject, path)->OnClick().Add(std::move(tapped)); };
    on("Inner/GetBtn", {this, &ShopSubscriptionItem::OnClickGetBtn});
    on("Inner/ClaimBtn", {this, [this] {
                              Subscription::Claim();
                              RefreshUI();
                          }});
    on("Top/DetailBtn", {this, &ShopSubscriptionItem::OnClickDetailBtn});
    on("Top/TosBtn", {this, [] { Device::OpenLink(Settings::Text("service.TERMS_URL")); }});
    Need<GameObject>(gameObject, "Top/TosBtn")->SetActive(!Settings::Text("service.TERMS_URL").empty());
    for (int i = 0; i < 3; ++i)
        on(fmt::format("Inner/Subscription/reward{}", i + 1).c_str(), {this, [this, i] {
                                                                          Subscription::Claim(i);
                                                                          RefreshUI();
                                                                      }});
}

void ShopSubscriptionItem::RefreshUI() {
    const ShopItemInfo* item = Subscription::Product();
    bool isActive = Subscription::IsActive(), canClaim = Subscription::CanClaim();
    auto show = [this](const char* path, bool isShown) { Need<GameObject>(gameObject(), path)->SetActive(isShown); };
    auto gift = [this](const char* path, const PropInfo& prop) {
        PropItem2 row(Need<GameObject>(gameObject(), path));
        row.Show(prop);
    };
    show("Inner/InstantReceive", !isActive);
    show("Inner/DailyReceive", isActive);
    show("Inner/GetBtn", !isActive && item);
    show("Inner/ClaimBtn", canClaim);
    show("Inner/AlreadyClaim", isActive && !canClaim);
    show("Top/Discount", !isActive && item && item->Discount() > 0);
    gift("Inner/InstantReceive/First/Chest", Subscription::FirstGift()[0]);
    gift("Inner/InstantReceive/First/Gem", Subscription::FirstGift()[1]);
    gift("Inner/DailyType/Gift", Subscription::DailyGift()[0]);
    for (int i = 0; i < 3; ++i) ShowMilestone(i);
    Need<Text>(gameObject(), "Inner/DailyReceive/dayTxt")->SetText(fmt::format("{}/{}", Subscription::Days(), Subscription::Milestones()[2]));
    Need<Text>(gameObject(), "Inner/Period")->SetText(Localized(Subscription::IsMonthly() ? "ShopPanel_SubscriptionMonth" : "ShopPanel_SubscriptionWeek"));
    if (!item) return;
    Need<Text>(gameObject(), "Top/Discount/discount")->SetText(item->DiscountString());
    Need<Text>(gameObject(), "Inner/GetBtn/Title")->SetText(item->PriceString());
}

void ShopSubscriptionItem::ShowMilestone(int index) {
    GameObject* way = Need<GameObject>(gameObject(), "Inner/Subscription");
    std::string number = std::to_string(index + 1);
    int day = Subscription::Milestones()[size_t(index)];
    bool isReached = Subscription::Days() >= day, canClaim = Subscription::CanClaim(index);
    const PropInfo gift = Subscription::MilestoneGift(index)[0];
    bool isGem = gift.PropId == int(ePropId::Gem);
    Need<Bar>(way, "login_fill" + number)->SetValue(Subscription::Progress()[size_t(index)]);
    GameObject* reward = Need<GameObject>(way, "reward" + number);
    Need<Image>(reward, "Icon")->SetSprite(isGem ? "gem" : WorldGoodsPicture(gift));
    Need<GameObject>(reward, "Ready")->SetActive(canClaim);
    Need<GameObject>(reward, "Done")->SetActive(isReached && !canClaim && Subscription::IsActive());
    Need<Button>(reward)->SetInteractable(canClaim);
    Need<Text>(way, "day" + number)->SetText(FillText(Localized("ShopPanel_SubscriptionDay"), day));
}

void ShopSubscriptionItem::OnClickGetBtn() {
    if (const ShopItemInfo* item = Subscription::Product()) ShopModel::Inst()->Buy(*item, sourcePage_);
}

void ShopSubscriptionItem::OnClickDetailBtn() {
    std::vector<std::string> rules{FillText(Localized("Common_SubscriptionDailyDesc1"), Subscription::Milestones()[2])};
    for (int i = 2; i <= 5; ++i) rules.push_back(Localized(fmt::format("Common_SubscriptionDailyDesc{}", i)));
    SailingAdventureToastPanel::OpenPanel(Localized("Common_SubscriptionDailyTitle"), rules);
}

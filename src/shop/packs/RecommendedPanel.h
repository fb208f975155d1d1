#pragma once
// Puts one offer in front of the player, with what it holds and until when it is cheaper; or tells him of the shop's holiday prices.
#include "engine/time/DateTime.h"
#include "framework/ui/UIObject.h"

class ShopItemInfo;

class RecommendedPanel : public CFramework::UIObject {
public:
    static void OpenByShopInfo(const ShopItemInfo& item, bool isStartEnter);
    static void OpenHolidayPromotion();
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void InitView(const ShopItemInfo& item);
    void UpdateTime();
    void OnFrame();
    void OnShopChanged();
    std::string shopId_;  // empty: the holiday prices
    bool isStartEnter_ = false;
    std::optional<DateTime> end_;  // none: it doesn't end
};

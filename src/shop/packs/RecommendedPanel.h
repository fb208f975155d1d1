#pragma once
// Shows one offer with its contents and the time left, or the shop's holiday promotion.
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
    std::string shopId_;  // empty for the holiday promotion
    bool isStartEnter_ = false;
    std::optional<DateTime> end_;  // nullopt: no end
};

#pragma once
// Packs of manager cards and more, each on sale once or for a while: one for every chapter, one on Sundays, and those of the town and
// the event worlds. Each has its colours.
#include <string>
#include <vector>

#include "data/records/PropInfo.h"
#include "engine/Math.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"

class GameObject;
class ShopItemInfo;
struct ShopOrder;

struct ChapterGiftTheme {
    Color main, back, arrow;
    std::string name;   // of its pictures: "Main/Chapter/top_" and so on
    std::string clock;  // some share one
};

struct GiftPack {
    GameType world = GameType::Normal;
    int index = 0;  // a chapter, 1000 and 1001 for Sundays, 1 and 2 in the theme park
    const ShopItemInfo* item = nullptr;  // none: there is no such pack
    std::string title;
    ChapterGiftTheme theme;

    static GiftPack Of(GameType world, int index);
    static GiftPack Of(const std::string& shopId);
    bool IsSunday() const { return world == GameType::Normal && index >= 1000; }
    bool IsOnSale() const;
    double SecondsLeft() const;  // below 0: it doesn't end
    std::string Promise() const;  // one line about it; may be empty
    std::vector<PropInfo> Goods() const;
    void ShowOn(GameObject& button, bool isDue) const;  // a world's button for it: hidden unless it is due and on sale

    static void Deliver(const ShopItemInfo& item, const ShopOrder& order);
};

// When they are on sale.
namespace GiftTimes {
void OpenChapterPack();  // for a day from the first look in a chapter
bool CanShowChapterPack(int chapter);
DateTime ChapterPackEnd();
bool CanShowWeekendPack();
int WeekendPack();  // 1000 or 1001, chosen once
}  // namespace GiftTimes

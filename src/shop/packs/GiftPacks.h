#pragma once
// Packs with managers' cards, pieces of buildings and more: for most chapters, for Sundays, for the town and for some event worlds.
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
    std::string name;   // end of its sprites' names: "Main/Chapter/top_" + name
    std::string clock;  // end of the clock sprite's name: "Main/Chapter/ic_time" + clock
};

struct GiftPack {
    GameType world = GameType::Normal;
    int index = 0;                       // chapter's id + 1; Sundays: 1000 or 1001; other worlds: 1 or 2
    const ShopItemInfo* item = nullptr;  // null if there is no such pack
    std::string title;
    ChapterGiftTheme theme;

    static GiftPack Of(GameType world, int index);
    static GiftPack Of(const std::string& shopId);
    bool IsSunday() const { return world == GameType::Normal && index >= 1000; }
    bool IsOnSale() const;
    double SecondsLeft() const;        // below 0: the sale has no end time
    std::string ContentsText() const;  // a line about the contents; may be empty
    std::vector<PropInfo> Goods() const;
    void ShowOn(GameObject& button, bool isDue) const;  // shows the button if isDue and the pack is on sale

    static void Deliver(const ShopItemInfo& item, const ShopOrder& order);
};

// When the packs of the chapters and of Sundays are on sale.
namespace GiftTimes {
void OpenChapterPack();  // starts the chapter pack's day of sale, unless it has started
bool CanShowChapterPack(int chapter);
DateTime ChapterPackEnd();
bool CanShowWeekendPack();
int WeekendPack();  // GiftPack::index of the Sunday pack; the same until it is bought
}  // namespace GiftTimes

/*
 * Checks how rows of the shop table become items with prices, texts and time limits. The fixture
 * installs a text manager that answers with the key it was asked for, so the tests see which key
 * was chosen and depend on no translation. Time limits follow the clock, which the last test sets
 * by hand.
 */
#include "data/records/ShopItemInfo.h"

#include <gtest/gtest.h>

#include "data/tables/DicStatic.h"
#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"
#include "framework/text/LocalizationManager.h"

namespace {
struct Keys : CFramework::LocalizationManager {
    std::string GetStr(const std::string& key) override { return "<" + key + ">"; }
};
class ShopItemInfoTest : public testing::Test {
protected:
    ShopItemInfoTest() {
        Log::SetQuiet(true);
        Mgr::Managers().localizationMgr = &texts;
    }
    ~ShopItemInfoTest() override {
        // The managers must drop their pointer to texts while it is still alive; this body runs
        // before the members are destroyed.
        Mgr::Managers() = {};
        Log::SetQuiet(false);
    }
    static ShopItemData Row(int id, ShopItemType type, float cost, const char* shopId, const char* props) {
        ShopItemData row;
        row.Id = id;
        row.Type = int(type);
        row.Cost = cost;
        row.ShopId = shopId;
        row.Props = props;
        return row;
    }
    Context context;
    Keys texts;
};
}  // namespace

TEST_F(ShopItemInfoTest, SortsSectionsByTheirFirstRows) {
    auto tables = std::make_shared<DataSources>();
    // The second chest row comes after the gem row but still joins the chest section. Entries in
    // the props are separated by semicolons: 6_1;;x_1 has a valid one, an empty one and one whose
    // id isn't a number.
    tables->m_ShopItemData = {Row(1, ShopItemType::Chest, 0, "FreeChest", "5_1"), Row(7, ShopItemType::Gem, 4.99f, "Gem3", "3_280;18_2_105"),
                              Row(2, ShopItemType::Chest, 60, "RareChest", "6_1;;x_1")};
    DicStatic::Init(tables);
    auto sections = DicStatic::GetShopItemInfos();
    ASSERT_EQ(sections.size(), 2u);
    EXPECT_EQ(sections[0].first, ShopItemType::Chest);
    EXPECT_EQ(sections[0].second.at(1).ShopId(), "RareChest");
    EXPECT_EQ(sections[0].second.at(1).Props().size(), 1u) << "invalid props are left out";
    const ShopItemInfo& gems = sections[1].second.at(0);
    ASSERT_EQ(gems.Props().size(), 2u);
    EXPECT_EQ(gems.Props()[0].PropNum, 280);
    EXPECT_EQ(gems.Props()[1].GetExtNum(), 105);
}

TEST_F(ShopItemInfoTest, FormatsPricesAndTexts) {
    ShopItemData row = Row(7, ShopItemType::Gem, 4.99f, "DiscountedGem3", "3_280");
    row.Discount = 0.5f;
    ShopItemInfo item(row);
    EXPECT_EQ(item.PriceString(), "4.99");
    item.SetPrice(4.99, "$");
    EXPECT_EQ(item.PriceString(), "$4.99");
    // The full price is cut to whole dollars. Single precision turns 1 - 0.4 and 1 - 0.2 into slightly more than 0.6 and 0.8, so the $10 of
    // these items become $9.
    for (auto [price, discount, before] : {std::tuple(4.99, 0.5f, "$9"), {6.0, 0.4f, "$9"}, {8.0, 0.2f, "$9"}, {7.0, 0.3f, "$10"}}) {
        // An item for 4.99 at half price cost 4.99 / 0.5 = 9.98 before, shown as $9. With 0.3 the
        // rounding goes the other way, so 7 / 0.7 stays at $10.
        row.Discount = discount;
        ShopItemInfo cheaper(row);
        cheaper.SetPrice(price, "$");
        EXPECT_EQ(cheaper.GetCurPriceStr(), before) << price;
    }
    // A price of 0 is shown as a general text, not as $0.
    item.SetPrice(0, "$");
    EXPECT_EQ(item.PriceString(), "<Common_DefaultPriceInfo>");
    // The prefix Discounted is left out of the key.
    EXPECT_EQ(item.GetLocalizationName(), "<ShopPanel_Gem3>");
    EXPECT_EQ(item.GetDesc(), "<ShopPanel_Gem3_Desc>");
    ShopItemData club = Row(9, ShopItemType::VipNoAD, 9.99f, "DiscountedVIPClub", "14_1");
    EXPECT_EQ(ShopItemInfo(club).GetLocalizationName(), "<ShopPanel_VIPClubSubDes>");
}

TEST_F(ShopItemInfoTest, EndsLimitsAtMidnightOrWithTheMonth) {
    const int hour = 3600;
    struct Case {
        ShopItemType type;
        int days, month;
        double seconds;
    };
    // The player's day ends in 14 hours and counts as the first one, so 7 days are 6 whole days
    // more. 30 days are cut at the end of the month: the 16th to the 31st are 16 days. December
    // checks the step into the next year. With 0 or -1 days the result is 0, but VipNoAD still
    // lasts until midnight.
    for (auto [type, days, month, seconds] : {Case{ShopItemType::Gem, 30, 3, (16 * 24 + 14) * hour}, {ShopItemType::Gem, 30, 12, (16 * 24 + 14) * hour},
                                              {ShopItemType::Gem, 1, 3, 14 * hour}, {ShopItemType::Gem, 7, 3, (6 * 24 + 14) * hour}, {ShopItemType::Gem, 0, 3, 0},
                                              {ShopItemType::Gem, -1, 3, 0}, {ShopItemType::VipNoAD, 0, 3, 14 * hour}}) {
        Clock::SetZone(-300);  // 10:00 for the player, 5 hours behind UTC
        Clock::SetUtc(DateTime(2026, month, 15, 15, 0));
        ShopItemData row = Row(1, type, 1, "x", "3_1");
        row.RefreshTime = days;
        EXPECT_EQ(ShopItemInfo(row).GetRefreshTime(), seconds) << days << " days, month " << month;
    }
}

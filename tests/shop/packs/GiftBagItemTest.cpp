#include "shop/packs/GiftBagItem.h"

#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "shop/ShopModel.h"

struct GiftBagItemTest : HarbourTest {};

// While the bag can be bought, it gleams and shows a button for tips. After a purchase, it is sold out until the next day.
TEST_F(GiftBagItemTest, SellsABagOnceADay) {
    const ShopItemInfo& bag = *ShopModel::Inst()->GetShopItemInfoByShopId("DiscountedDailyChestsPackage");
    RunUntil([&] { return !bag.ProductId().empty(); }, 20);
    GiftBagItem cell;
    cell.Init(Templates::Build("GiftBagItem", Mgr::uiMgr()->GetUIRoot()));
    cell.UpdateView(1, &bag);
    auto shown = [&] {
        std::string names;
        for (const char* part : {"StarShine", "Tips", "Sold"})
            if (cell.gameObject()->Find(part)->ActiveSelf()) names += part + std::string(" ");
        return names;
    };
    EXPECT_EQ(shown(), "StarShine Tips ");
    int tip = 0;
    EvtDispatcher::AddListener(Events::UpdateShopTipsView, {NoOwner, [&](const EventArgs& args) { tip = args.Get<int>(1); }});
    Pointers::Click(*cell.gameObject()->Find("Tips"));
    EXPECT_EQ(tip, 5);
    ShopModel::Inst()->UpdateBuyProductInfo(bag.ProductId());
    Engine::Run(1.5);
    EXPECT_EQ(shown(), "Sold ");
    Clock::PushCalendar(86400);
    Engine::Run(1.5);
    EXPECT_EQ(shown(), "StarShine Tips ");
}

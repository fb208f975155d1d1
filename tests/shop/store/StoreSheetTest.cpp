// The store's dialog has texts and a picture for everything that the store sells.
#include "../../app/GameTest.h"
#include "data/tables/DicStatic.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "shop/store/IAPListenerCom.h"
#include "shop/store/StoreSheet.h"

struct StoreSheetTest : GameTest {};

TEST_F(StoreSheetTest, EveryProductHasAPriceAPictureAndTexts) {
    Start();
    // The product list is read after the listener reports that it is initialised, which can take
    // many frames.
    RunUntil([] { return InHarbour() && IAPListenerCom::Inst().IsInited(); }, 20);
    const std::vector<StoreProduct>& products = IAPListenerCom::Inst().GetProducts();
    EXPECT_EQ(std::ssize(products), std::ranges::count(DicStatic::Rows<ShopItemData>(), int(ShopItemCostType::Iap), &ShopItemData::CostType))
        << "the store sells each item that costs real money";
    for (const StoreProduct& product : products) {
        StoreSheet::Ask(product, {});
        EXPECT_TRUE(Need<Image>(Mgr::uiMgr()->Get<StoreSheet>()->m_go(), "Root/Tile/Icon")->GetSprite()) << product.id;
        // Each product gets its own open and close, so the next Ask starts with no dialog left
        // over.
        Mgr::uiMgr()->Close<StoreSheet>();
        EXPECT_GT(product.price, 0) << product.id;
        Engine::Run(0.5);
    }
    // The texts are checked through the log: a missing key leaves this message there, so one
    // search after the loop covers the dialogs of all products.
    EXPECT_EQ(Log::Find("Not contain key"), std::vector<std::string>());
}

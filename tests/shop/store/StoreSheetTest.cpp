// The store's dialog has texts and a picture for everything that the store sells.
#include "../../app/GameTest.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "shop/store/IAPListenerCom.h"
#include "shop/store/StoreSheet.h"

struct StoreSheetTest : GameTest {};

TEST_F(StoreSheetTest, EveryProductHasAPriceAPictureAndTexts) {
    Start();
    RunUntil([] { return InHarbour() && IAPListenerCom::Inst().IsInited(); }, 20);
    const std::vector<StoreProduct>& products = IAPListenerCom::Inst().GetProducts();
    EXPECT_EQ(products.size(), 69u);
    for (const StoreProduct& product : products) {
        StoreSheet::Ask(product, {});
        EXPECT_TRUE(Need<Image>(Mgr::uiMgr()->Get<StoreSheet>()->m_go(), "Root/Tile/Icon")->GetSprite()) << product.id;
        Mgr::uiMgr()->Close<StoreSheet>();
        EXPECT_GT(product.price, 0) << product.id;
        Engine::Run(0.5);
    }
    EXPECT_EQ(Log::Find("Not contain key"), std::vector<std::string>());
}

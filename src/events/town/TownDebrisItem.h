#pragma once
// An item in the town's shop: pieces of a house, or a manager's card. There are up to six a day, each of which can be bought once.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "shop/WorldOffers.h"

class ShopItemInfo;
struct Wallet;

class TownDebrisItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // `param`: a const ShopItemInfo*
    void OnClickGetBtn();
    void OnClickGetBtnDis();
    void OnClickManagerBtn();

    // GetTownIndex(): index of the shop item among the six. GoodsOf(): what the item offers today; none if it has no goods.
    static int GetTownIndex(const ShopItemInfo& item);
    static std::optional<WorldOffers::TownGoods> GoodsOf(const ShopItemInfo& item);
    static BigInteger PriceOf(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);
    static bool CanGet(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);  // whether it isn't sold yet today and the player can pay
    static bool Buy(const ShopItemInfo& item);
    // Shows the goods in any copy of the template.
    static void Show(GameObject& cell, const WorldOffers::TownGoods& goods, bool isBought);

private:
    const ShopItemInfo* Item() const;
    int id_ = 0;
};

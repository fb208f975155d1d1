#pragma once
// A cell of the town's shop: pieces of a house, or a card of a manager. There are six a day, each once.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "shop/WorldOffers.h"

class ShopItemInfo;
struct Wallet;

class TownDebrisItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // const ShopItemInfo*
    void OnClickGetBtn();
    void OnClickGetBtnDis();
    void OnClickManagerBtn();

    // What an item of the shop stands for today, and which of the six it is; none when there is nothing of its kind.
    static int GetTownIndex(const ShopItemInfo& item);
    static std::optional<WorldOffers::TownGoods> GoodsOf(const ShopItemInfo& item);
    static BigInteger PriceOf(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);
    static bool CanGet(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);  // today, and he has its price
    static bool Buy(const ShopItemInfo& item);
    // Draws them into any copy of the template.
    static void Show(GameObject& cell, const WorldOffers::TownGoods& goods, bool isBought);

private:
    const ShopItemInfo* Item() const;
    int id_ = 0;
};

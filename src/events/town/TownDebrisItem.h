#pragma once
// An item that the town sells in the shop: pieces of a house, or a manager's card. There are up to six at a time, each of which can be bought once.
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

    // GetTownIndex(): position of the shop item among the six, from 0. GoodsOf(): what the item sells now; nullopt if it sells nothing.
    static int GetTownIndex(const ShopItemInfo& item);
    static std::optional<WorldOffers::TownGoods> GoodsOf(const ShopItemInfo& item);
    static BigInteger PriceOf(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);
    static bool CanGet(const ShopItemInfo& item, const WorldOffers::TownGoods& goods);  // whether it isn't bought yet and the player can pay
    static bool Buy(const ShopItemInfo& item);
    // `cell`: a copy of the template TownDebrisItem.
    static void Show(GameObject& cell, const WorldOffers::TownGoods& goods, bool isBought);

private:
    const ShopItemInfo* Item() const;
    int id_ = 0;
};

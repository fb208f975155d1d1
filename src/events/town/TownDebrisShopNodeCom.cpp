#include "events/town/TownDebrisShopNodeCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/town/TownDebrisItem.h"

FIELDS_OF(TownDebrisShopNodeCom, Component)

void TownDebrisShopNodeCom::RefreshData(const ShopItemInfo& info) {
    constexpr float Waits = 0.5f, Rises = 0.5f;
    auto goods = TownDebrisItem::GoodsOf(info);
    if (!goods) return Object()->Destroy();
    TownDebrisItem::Show(*Object(), *goods, false);
    // Hide background and button, so that the price of the item behind this copy stays visible.
    for (const char* part : {"Bg", "GetBtn"}) Need<GameObject>(Object(), part)->SetActive(false);
    Need<GameObject>(Object(), "BuyIcon")->SetActive(true);
    Tweens::Fade(Object()->GetOrAdd<CanvasGroup>(), 0, Rises).SetDelay(Waits);
    Tweens::LocalMove(Object(), {0, 100, 0}, Rises).SetRelative().SetDelay(Waits).OnComplete({this, [this] { Object()->Destroy(); }});
}

#include "events/shared/TownBattlePassRewardItemCom.h"

#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"

FIELDS_OF(TownBattlePassRewardItemCom, Component)

void TownBattlePassRewardItemCom::Init(Vector3 endPos) {
    Object()->SetActive(true);
    Tweens::Move(Object(), endPos, 0.5f).SetDelay(0.2f).OnComplete({this, [this] { Object()->Destroy(); }});
}

#include "events/shared/AquariumTaskMoveItemCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumTaskItem.h"
#include "events/shared/EventMission.h"

FIELDS_OF(AquariumTaskMoveItemCom, Component, tile)

Routine AquariumTaskMoveItemCom::Init(Ref<EventMission> mission, float value, float endValue) {
    constexpr float Way = 1, Rest = 0.3f;
    tile->GetRoot->SetActive(false);
    tile->Show(*mission, 0);
    Vector3 place = Object()->LocalPosition();
    Tweens::LocalMove(Object(), {place.x, value, 0}, Way);
    co_await Seconds(Way);
    Tweens::Value(tile->progressBar.Get(), 1, Rest);
    co_await Seconds(2 * Rest);
    tile->ShowComplete();
    EvtDispatcher::Trigger(Events::OnAquariumTaskItemShowComplete);
    co_await Seconds(Rest);
    Tweens::LocalMove(Object(), {place.x, endValue, 0}, Way);
    co_await Seconds(Way);
    Object()->Destroy();
}

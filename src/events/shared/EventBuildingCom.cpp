#include "events/shared/EventBuildingCom.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"

FIELDS_OF(EventBuildingCom, Component)

void EventBuildingCom::Follow(EventBuildingModel& building) {
    building_ = &building;
    JoinRing();
    building.onBuildingLvChanged.Add({this, &EventBuildingCom::OnLevelChanged});
}

void EventBuildingCom::OnLevelChanged(int level) {
    if (level > 1) Need<Particles>(Object(), "levelup_yellow")->Restart();  // a building that opens has its own effect
}

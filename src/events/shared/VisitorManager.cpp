#include "events/shared/VisitorManager.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/shared/VisitorCom.h"

FIELDS_OF(VisitorManager, Component, visitStartPosRoot, every_, elapsed_, apart_)

void VisitorManager::Awake() { timer_ = TimeCounter(every_, elapsed_); }

void VisitorManager::Register(VisitorCom& visitor, int index) {
    if (index >= 0) groups_.Join(visitor, size_t(index));
}
void VisitorManager::Unregister(VisitorCom& visitor) { groups_.Leave(visitor); }

void VisitorManager::Update() {
    if (DataStatic::isSceneChange()) return;
    timer_.Step(Clock::Delta() * timeSpeed_);
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    GenerateResident();
}

void VisitorManager::GenerateResident() { Send(groups_.Next(), true, {}); }
void VisitorManager::GenerateAt(Vector3 stop) { Send(groups_.Next(), false, stop); }

// The last who came is the first to go.
Routine VisitorManager::Send(TravelGroups<VisitorCom>::Group group, bool isFromStart, Vector3 stop) {
    for (size_t i = group.size(); i-- > 0;) {
        if (!group[i]) continue;
        if (isFromStart) {
            const GameObject* start = visitStartPosRoot->Child(Random::Shared().Range(0, visitStartPosRoot->ChildCount()));
            group[i]->ChangeVisitorState(start ? start->Position() : Vector3(0));
        } else if (group[i]->CanSetOff()) {
            group[i]->Object()->SetPosition(stop);
            group[i]->ChangeVisitorState();
        }
        co_await Seconds(apart_);
    }
}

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

void VisitorManager::GenerateResident() {
    std::vector<Vector3> doors;
    for (const GameObject* start : visitStartPosRoot->Children()) doors.push_back(start->Position());
    Send(groups_.Next(), std::move(doors), true);
}
void VisitorManager::GenerateAt(std::vector<Vector3> doors) { Send(groups_.Next(), std::move(doors), false); }

// Starts with the visitor who joined last. All doors are used before one is used again.
Routine VisitorManager::Send(TravelGroups<VisitorCom>::Group group, std::vector<Vector3> doors, bool returns) {
    int unused = 0;
    for (size_t i = group.size(); i-- > 0;) {
        if (!group[i]) continue;
        if (unused == 0) unused = int(doors.size());
        std::swap(doors.at(size_t(Random::Shared().Range(0, unused))), doors[size_t(unused - 1)]);
        Vector3 door = doors[size_t(--unused)];
        if (returns) {
            group[i]->ChangeVisitorState(door);
        } else if (group[i]->CanSetOff()) {
            group[i]->Object()->SetPosition(door);
            group[i]->ChangeVisitorState();
        }
        co_await Seconds(apart_);
    }
}

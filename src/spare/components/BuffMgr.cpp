#include "spare/components/BuffMgr.h"

#include "core/TimeScaleStatic.h"

static float ClockOf(const BaseBuff& b) { return b.unTimeScaled ? TimeScaleStatic::inst()->GetGameTime() : TimeScaleStatic::inst()->GetEnemyTime(); }

BaseBuff* BuffMgr::Find(const std::type_info& type) const {
    for (const auto& b : allbuffs)
        if (typeid(*b) == type) return b.get();
    return nullptr;
}

void BuffMgr::AddBuff(std::shared_ptr<BaseBuff> b) {
    BaseBuff& added = *b;
    BaseBuff* running = Find(typeid(added));
    if (running && !b->canOverlying) {
        if (running->duration != -1) running->duration += b->duration;
        return;
    }
    b->startTime = ClockOf(*b);
    allbuffs.push_back(b);
    b->Start();
}

void BuffMgr::Update() {
    auto walk = allbuffs;
    for (const auto& b : walk) {
        b->Update();
        if (b->duration == -1 || ClockOf(*b) - b->startTime <= b->duration) continue;
        std::erase(allbuffs, b);
        b->End();
    }
}

void BuffMgr::StopAllBuff() {
    for (const auto& b : std::exchange(allbuffs, {})) b->End();
}

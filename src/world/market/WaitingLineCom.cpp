#include "world/market/WaitingLineCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "world/logistics/WorkerBaseCom.h"

FIELDS_OF(WaitingLineCom, Component)

void WaitingLineCom::SetCapacity(int count) { Need<GridLayoutGroup3DCom>(Object())->SetSize({1, 1, count}); }
int WaitingLineCom::Capacity() const { return Need<GridLayoutGroup3DCom>(Object())->MaxCount(); }

bool WaitingLineCom::Join(WorkerBaseCom& guest) {
    if (Count() >= Capacity()) return false;
    guests_.push_back(&guest);
    MoveUp();
    return true;
}

WorkerBaseCom* WaitingLineCom::First() {
    std::erase_if(guests_, [](const Ref<WorkerBaseCom>& guest) { return !guest; });
    return guests_.empty() ? nullptr : guests_.front().Get();
}

WorkerBaseCom* WaitingLineCom::Dismiss(bool isServed) {
    WorkerBaseCom* guest = First();
    if (!guest) return nullptr;
    guests_.erase(guests_.begin());
    if (isServed) isCalled_ = false;
    MoveUp();
    return guest;
}

void WaitingLineCom::MoveUp() {
    if (!First()) return;
    auto* places = Need<GridLayoutGroup3DCom>(Object());
    for (size_t i = 0; i < guests_.size(); ++i) {
        Vector3 place;
        if (places->TryGetPosition(int(i) + 1, place)) guests_[i]->WalkTo(place);
    }
    if (std::exchange(isCalled_, true)) return;
    waited_ = 0;
    call_.Stop();
    call_ = Call();
}

Routine WaitingLineCom::Call() {
    co_await Until([this] { return !First() || First()->IsStopped(); });
    if (First()) OnTurn();
}

void WaitingLineCom::Update() {
    if (!First() || IsServing()) {
        waited_ = 0;
    } else if ((waited_ += Clock::Delta()) >= Patience) {
        isCalled_ = false;
        MoveUp();
    }
}

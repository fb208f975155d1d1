#include "world/logistics/ObjectHeap.h"

#include "framework/Mgr.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

ObjectHeap::ObjectHeap(GameObject* places, int count) : count_(count) {
    if (places)
        for (GameObject* place : places->Children()) places_.push_back(place);
    for (int i = 0; i < MaxCount(); ++i) Show(i, i < count_);
}

ObjectHeap::ObjectHeap(GameObject* places, SeafoodType seafood, ProcessType process, int count) : ObjectHeap(places, count) {
    seafood_ = seafood;
    process_ = process;
    for (const auto& place : places_) {
        CasesCom* crate = MakeCrate();
        if (!crate) continue;
        crate->Object()->SetParent(place.Get(), false);
        crates_.push_back(crate);
    }
}

CasesCom* ObjectHeap::MakeCrate() const { return seafood_ ? Mgr::resourcesMgr()->GetPrefab(*seafood_, process_, true) : nullptr; }

void ObjectHeap::Show(int place, bool isShown) {
    if (place < MaxCount() && places_[size_t(place)]) places_[size_t(place)]->SetActive(isShown);
}

void ObjectHeap::AddObject(const Callback<void()>& after) {
    int place = count_++;
    if (place >= MaxCount()) return;
    Show(place, true);
    after();
}

CasesCom* ObjectHeap::RemoveObject(int& count) {
    count = std::min(count, count_);
    if (count < 1) return nullptr;
    for (int i = 0; i < count; ++i) Show(--count_, false);
    CasesCom* crate = MakeCrate();
    if (crate && count_ < MaxCount()) crate->Object()->SetPosition(places_[size_t(count_)]->Position());
    return crate;
}

void ObjectHeap::Dispose() {
    count_ = 0;
    for (const auto& crate : crates_)
        if (crate) Mgr::resourcesMgr()->ReleasePrefab(crate.Get());
    crates_.clear();
}

#include "world/logistics/ObjectHeap.h"

#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

ObjectHeap::ObjectHeap(GameObject* places, int count) {
    if (places)
        for (GameObject* place : places->Children()) slots_.push_back(place);
    SetObjectCount(count);
}

ObjectHeap::ObjectHeap(GameObject* places, SeafoodType seafood, ProcessType process, int count) : ObjectHeap(places, count) {
    kind_ = {seafood, process, true};
    Fill();
}

// ---------------------------------------------------------------- kind of crates
CasesCom* ObjectHeap::Cases() const { return crates_.empty() ? nullptr : crates_.front().Get(); }

void ObjectHeap::SetCases(CasesCom* crate) {
    kind_ = {crate->GetSeafoodType(), crate->GetProcessType(), crate->IsCovered()};
    Fill();
}

void ObjectHeap::Fill() {
    ReleaseCrates();
    for (const auto& place : slots_) {
        CasesCom* crate = place ? Mgr::resourcesMgr()->GetPrefab(kind_->seafood, kind_->process, kind_->isCovered) : nullptr;
        if (!crate) continue;
        crate->Object()->SetParent(place.Get(), false);
        crates_.push_back(crate);
    }
}

void ObjectHeap::ReleaseCrates() {
    for (const auto& crate : crates_)
        if (crate) Mgr::resourcesMgr()->ReleasePrefab(crate.Get());
    crates_.clear();
}

// ---------------------------------------------------------------- count
void ObjectHeap::Show(int place, bool isShown) {
    if (place < MaxCount() && slots_[size_t(place)]) slots_[size_t(place)]->SetActive(isShown);
}

void ObjectHeap::SetObjectCount(int count) {
    count_ = std::max(count, 0);
    for (int i = 0; i < MaxCount(); ++i) Show(i, i < count_);
}

void ObjectHeap::AddObject(const Callback<void()>& after) {
    int place = count_++;
    if (place >= MaxCount()) return;
    Show(place, true);
    after();
}

// The returned crate shows the highest processing step that its seafood's line reaches, even if the heap shows another one.
CasesCom* ObjectHeap::RemoveObject(int& count) {
    count = std::min(count, count_);
    if (count < 1) return nullptr;
    for (int i = 0; i < count; ++i) Show(--count_, false);
    if (!kind_) return nullptr;
    ProcessType stage = ProcessType(DataStatic::player()->GetMachineMaxClickLevel(kind_->seafood));
    CasesCom* crate = Mgr::resourcesMgr()->GetPrefab(kind_->seafood, stage, kind_->isCovered);
    const Ref<GameObject> place = count_ < MaxCount() ? slots_[size_t(count_)] : Ref<GameObject>();
    if (crate && place) {
        crate->Object()->SetPosition(place->Position());
        crate->Object()->SetRotation(place->Rotation());
    }
    return crate;
}

void ObjectHeap::Dispose() {
    count_ = 0;
    ReleaseCrates();
}

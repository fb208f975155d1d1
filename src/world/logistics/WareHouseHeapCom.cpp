#include "world/logistics/WareHouseHeapCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/WarehouseHeapInfoCom.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(WareHouseHeapCom, Component)

void WareHouseHeapCom::Init(SeafoodType type, int casesCount) {
    type_ = type;
    grid_ = Need<GridLayoutGroup3DCom>(Object());
    info_ = Need<WarehouseHeapInfoCom>(Templates::Build("WarehouseHeapInfo", Object()->Parent()));
    for (int i = 0; i < std::min(casesCount, MaxCount()); ++i) Put();
    Refresh();
}

int WareHouseHeapCom::MaxCount() const { return grid_->MaxCount(); }
int WareHouseHeapCom::Count() const { return Object()->ChildCount(); }
int WareHouseHeapCom::RealCaseCount() const { return Count() - int(claimed_.size()); }

// Whatever stage the crate had: the heap shows the highest that its line reaches.
void WareHouseHeapCom::Put() {
    CasesCom* crate = Mgr::resourcesMgr()->GetPrefab(type_, ProcessType(DataStatic::player()->GetMachineMaxClickLevel(type_)), true);
    if (crate) crate->Object()->SetParent(Object());
}

void WareHouseHeapCom::AddCases() {
    if (IsFull()) return;
    Put();
    Refresh();
    changed_();
}

bool WareHouseHeapCom::IsClaimed(GameObject* crate) const {
    return std::find(claimed_.begin(), claimed_.end(), crate->InstanceId()) != claimed_.end();
}

CrateClaim WareHouseHeapCom::Claim(int casesCount) {
    Crates crates;
    for (int i = Count() - 1; i >= 0 && int(crates.size()) < casesCount; --i) {
        GameObject* crate = Object()->Child(i);
        if (IsClaimed(crate)) continue;
        claimed_.push_back(crate->InstanceId());
        crates.push_back(crate->Get<CasesCom>());
    }
    return {this, std::move(crates)};
}

void WareHouseHeapCom::Free(const Crates& crates) {
    for (const auto& crate : crates)
        if (crate) std::erase(claimed_, crate->Object()->InstanceId());
}

void WareHouseHeapCom::Remove(const Crates& crates) {
    Free(crates);
    for (const auto& crate : crates)
        if (crate) Mgr::resourcesMgr()->ReleasePrefab(crate.Get());
    Refresh();
    changed_();
}

void WareHouseHeapCom::Refresh() {
    grid_->Refresh();
    HideInner();
    ShowCount();
}

// What lies behind others, seen from where the camera always looks, needn't be drawn.
void WareHouseHeapCom::HideInner() {
    glm::ivec3 size = grid_->Size();
    int layer = grid_->SingleLayerCount(), count = Count();
    for (int i = 0; i < count; ++i) {
        bool isAtFront = i % size.x == size.x - 1 || i % layer / size.x == size.z - 1;
        bool isInner = !isAtFront && i + layer < count;  // the layer above reaches over it, so its own is whole
        if (GameObject* look = Object()->Child(i)->Child(0)) look->SetActive(!isInner);
    }
}

void WareHouseHeapCom::ShowCount() {
    if (!info_) return;
    bool isShown = Count() > 0 && DataStatic::player()->IsUnlockMachine(type_);
    info_->Object()->SetActive(isShown);
    if (!isShown) return;
    // Over the crate that lies furthest back: there it covers none.
    Vector3 last;
    grid_->TryGetPosition(Count(), last);
    info_->Show(Count(), MaxCount(), {Object()->Position().x, last.y, Object()->Position().z});
}

#include "world/logistics/CrateStackCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(CrateStackCom, Component)

GridLayoutGroup3DCom& CrateStackCom::Grid() const { return *Need<GridLayoutGroup3DCom>(Object()); }
int CrateStackCom::MaxCount() const { return Grid().MaxCount(); }

int CrateStackCom::Count(SeafoodType type) const {
    int count = 0;
    for (GameObject* crate : Object()->Children()) count += crate->Get<CasesCom>()->GetSeafoodType() == type;
    return count;
}

// ---------------------------------------------------------------- adding
// All crates of a seafood show the highest processing step that its line reaches, whichever step they had when they came.
ProcessType CrateStackCom::StageOf(SeafoodType type) const { return ProcessType(DataStatic::player()->GetMachineMaxClickLevel(type)); }
GameObject* CrateStackCom::Put(SeafoodType type) {
    CasesCom* crate = Mgr::resourcesMgr()->GetPrefab(type, StageOf(type), true);
    if (crate) crate->Object()->SetParent(Object());
    return crate ? crate->Object() : nullptr;
}

void CrateStackCom::Fill(SeafoodType type, int count) {
    for (; count > 0 && !IsFull(); --count) Put(type);
    if (count > 0) inTransit_[type] = std::min(count, MaxCount());
    Refresh();
    HideInner();
}

bool CrateStackCom::Add(SeafoodType type, std::optional<WorldPose> from) {
    constexpr float High = 0.4f, Time = 0.25f;
    if (IsFull()) return false;
    GameObject* crate = Put(type);
    Refresh();
    GameObject* look = crate ? crate->Child(0) : nullptr;
    if (look) {
        Tween coming = from ? Tweens::Hop(crate, *from, High, Time) : Tweens::Scale(look, Vector3(0.3f), Time).SetFrom().SetEase(Ease::OutBack);
        coming.OnComplete({this, &CrateStackCom::HideInner});
    }
    HideInner();
    changed_();
    return true;
}

// ---------------------------------------------------------------- claims and removal
bool CrateStackCom::IsClaimed(GameObject* crate) const {
    return std::find(claimed_.begin(), claimed_.end(), crate->InstanceId()) != claimed_.end();
}

CrateClaim CrateStackCom::RemoveCase(int maxCount, Load load, const Kinds& isWanted) {
    Crates crates;
    for (int i = Count() - 1; i >= 0 && int(crates.size()) < maxCount; --i) {
        GameObject* object = Object()->Child(i);
        if (IsClaimed(object)) continue;
        auto* crate = object->Get<CasesCom>();
        if (isWanted && !isWanted(crate->GetSeafoodType())) continue;
        if (load == Load::OneKind && !crates.empty() && crates[0]->GetSeafoodType() != crate->GetSeafoodType()) break;
        claimed_.push_back(object->InstanceId());
        crates.push_back(crate);
    }
    return {this, std::move(crates)};
}

void CrateStackCom::Free(const Crates& crates) {
    for (const auto& crate : crates)
        if (crate) std::erase(claimed_, crate->Object()->InstanceId());
}

void CrateStackCom::Remove(const Crates& crates) {
    Free(crates);
    for (const auto& crate : crates)
        if (crate) Mgr::resourcesMgr()->ReleasePrefab(crate.Get());
    Refresh();
    HideInner();
    changed_();
}

int CrateStackCom::CountInTransit(SeafoodType type) const {
    auto found = inTransit_.find(type);
    return found == inTransit_.end() ? 0 : found->second;
}
void CrateStackCom::Arrive(SeafoodType type, int count) {
    inTransit_[type] -= count;
    changed_();
}

// ---------------------------------------------------------------- look
void CrateStackCom::Refresh() { Grid().Refresh(); }

// The camera always looks from the same side. So crates behind others needn't be drawn, once the crate above them has landed.
void CrateStackCom::HideInner() {
    glm::ivec3 size = Grid().Size();
    int layer = Grid().SingleLayerCount(), count = Count();
    int frontRow = Grid().Gap().z > 0 ? size.z - 1 : 0;
    for (int i = 0; i < count; ++i) {
        bool isAtFront = i % size.x == size.x - 1 || i % layer / size.x == frontRow;
        bool isInner = !isAtFront && i + layer < count;  // crates above and in front hide it, because its layer is full
        GameObject* look = Object()->Child(i)->Child(0);
        if (!look || look->ActiveSelf() != isInner) continue;
        GameObject* above = isInner ? Object()->Child(i + layer) : nullptr;
        if (!above || !(Tweens::IsTweening(above) || Tweens::IsTweening(above->Child(0)))) look->SetActive(!isInner);
    }
}

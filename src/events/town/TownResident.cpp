#include "events/town/TownResident.h"

#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/tween/Tween.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownVisitorState.h"
#include "world/market/ResidentCom.h"

FIELDS_OF(TownResident, WorkerBaseCom)

void TownResident::ChangeVisitorState(TownTransportCom& transport) {
    if (!building_ || std::exchange(isVisiting_, true)) return;
    ChangeCurrentCharacter(ResidentCom::RandomLook());
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    ChangeState(std::make_shared<TownVisitorState>(*this, transport));
}

void TownResident::EndVisit() {
    isVisiting_ = false;
    Object()->SetActive(false);
}

void TownResident::Warp(Vector3 pos) {
    Object()->SetPosition(pos);
    Object()->SetActive(true);
    if (!std::exchange(isKnown_, true)) Init(0);
    Stop();
    GetAgent()->SetEnabled(true);
}

// ---------------------------------------------------------------- house
void TownResident::SetBuilding(TownBuildingCom& building) { building_ = &building; }
Vector3 TownResident::GetBuildingPoint() const { return building_->GetIdlePosition(); }
Vector3 TownResident::GetBuildingEnter() const { return building_->GetEnterPosition(); }

bool TownResident::NeedWarp() const { return !building_->HasQueue(); }

void TownResident::EnterBuilding() {
    queueIndex_ = building_->InBuildingVisitor() + 1;
    building_->SetInBuildingVisitor(queueIndex_);
    UpdatePos();
}
// Sets queueIndex_ to 0 first, so that this resident doesn't move up with the others.
void TownResident::ExitBuilding() {
    if (std::exchange(queueIndex_, 0) == 0) return;
    building_->SetInBuildingVisitor(building_->InBuildingVisitor() - 1);
    building_->Shake();
    if (NeedWarp()) Warp(GetBuildingEnter());
}
void TownResident::OnPosChanged() {
    if (queueIndex_ < 2) return;
    --queueIndex_;
    UpdatePos();
}
void TownResident::UpdatePos() {
    if (NeedWarp()) {
        GetAgent()->SetEnabled(false);
        return Object()->SetPosition(GetBuildingPoint());
    }
    constexpr float TurnTime = 0.3f;
    auto lookAtDoor = [this] { Tweens::LookAt(Object(), GetBuildingEnter(), TurnTime); };
    if (Vector3 place; building_->GetIdlePosition(queueIndex_, place)) WalkTo(place, {this, lookAtDoor});
}

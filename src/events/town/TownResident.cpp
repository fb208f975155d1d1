#include "events/town/TownResident.h"

#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "events/town/TownBuildingCom.h"
#include "world/market/ResidentCom.h"

FIELDS_OF(TownResident, WorkerBaseCom)

struct TownResident::TownVisitorState : BaseState {
    TownVisitorState(TownResident& resident, Vector3 end) : resident_(resident), end_(end) {}
    void Enter() override { Visit(); }
    void Execute() override {}
    void Exit() override {}

private:
    static constexpr float IdleTime = 5;
    Routine Visit() {
        co_await resident_.Walk(resident_.GetBuildingEnter());
        resident_.EnterBuilding();
        co_await Seconds(IdleTime);
        resident_.ExitBuilding();
        co_await resident_.Walk(end_);
        resident_.isVisiting_ = false;
        resident_.Object()->SetActive(false);
    }
    TownResident& resident_;
    Vector3 end_;
};

void TownResident::ChangeVisitorState(ITownPointProvider& provider) {
    if (!building_ || std::exchange(isVisiting_, true)) return;
    ChangeCurrentCharacter(ResidentCom::AnyLook());
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    ChangeState(std::make_shared<TownVisitorState>(*this, provider.GetEndPoint()));
}

void TownResident::Warp(Vector3 pos) {
    Object()->SetPosition(pos);
    Object()->SetActive(true);
    if (!std::exchange(isKnown_, true)) Init(0);
    Stop();
    GetAgent()->Warp(pos);
}

// ---------------------------------------------------------------- at his house
void TownResident::SetBuilding(TownBuildingCom& building) { building_ = &building; }
Vector3 TownResident::GetBuildingPoint() const { return building_->GetIdlePosition(); }
Vector3 TownResident::GetBuildingEnter() const { return building_->GetEnterPosition(); }

void TownResident::EnterBuilding() {
    queueIndex_ = building_->InBuildingVisitor() + 1;
    building_->SetInBuildingVisitor(queueIndex_);
    UpdatePos();
}
// He has no place any more, so he stays away when the others move up.
void TownResident::ExitBuilding() {
    if (std::exchange(queueIndex_, 0) == 0) return;
    building_->SetInBuildingVisitor(building_->InBuildingVisitor() - 1);
    building_->Shake();
}
void TownResident::OnPosChanged() {
    if (queueIndex_ < 2) return;
    --queueIndex_;
    UpdatePos();
}
void TownResident::UpdatePos() {
    if (Vector3 place; building_->GetIdlePosition(queueIndex_, place)) WalkTo(place);
}

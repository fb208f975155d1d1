#include "world/production/MainConveyorBeltCom.h"

#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(MainConveyorBeltCom, SlotBelt)

void MainConveyorBeltCom::Init(IBeltWharf* wharf) {
    wharf_ = wharf;
    Init();
}

WharfModel* MainConveyorBeltCom::Model() const { return DataStatic::player()->GetWharfById(beltId_); }
std::vector<EmptyCaseInfo> MainConveyorBeltCom::SavedCases() {
    WharfModel* wharf = Model();
    return wharf ? wharf->GetMainEmptyCasesInfos() : std::vector<EmptyCaseInfo>();
}
void MainConveyorBeltCom::StoreCases(std::vector<EmptyCaseInfo> cases) {
    if (WharfModel* wharf = Model()) wharf->SetMainEmptyCasesInfo(std::move(cases));
}

bool MainConveyorBeltCom::Moves() { return BeltEnergeSystem::Inst().GetBeltMoveState(Key()); }

void MainConveyorBeltCom::Update() {
    if (IsInit() && !DataStatic::isSceneChange() && Clock::Now() - refreshed_ > RefreshGap) {
        refreshed_ = Clock::Now();
        UpdateBeltBuff();
    }
    SlotBelt::Update();
}

void MainConveyorBeltCom::UpdateBeltBuff() {
    BeltEnergeSystem& energy = BeltEnergeSystem::Inst();
    PlayerModel& player = *DataStatic::player();
    bool isRushing = energy.GetAccTime(Key()) > 0, isFull = energy.GetHyperState(Key()) || player.HasAccBuff();
    SetSpeedBuff(player.GetTransSpeedByManager() * (isFull ? 1.0f : 0.5f) * (isRushing ? 2.0f : 1.0f));
    if (wharf_) wharf_->UpdateBeltMeshBuff(SpeedBuff(), isRushing);
}

void MainConveyorBeltCom::OnClick() {
    WharfModel* wharf = Model();
    if (!wharf || !wharf->IsUnlock()) return;
    tapped_ = Clock::RealNow();
    BeltEnergeSystem::Inst().AddActiveTime(Key(), EnergyOfTap);
    if (wharf_) wharf_->OnClickBeltButton();
}

void MainConveyorBeltCom::GenerateFish(float enterPos) {
    CasesCom* fish = Mgr::resourcesMgr()->GetPrefab(SeafoodType::Salmon, ProcessType::Raw, false);
    if (!fish) return;
    tutorialFish_ = fish;
    fish->Object()->SetPosition(GetSpline()->PointAt(enterPos));
    fish->Object()->SetLocalAngles({0, 90, 0});
    fish->WaitEnterBelt(this, enterPos, false, 0.5f, false);
}

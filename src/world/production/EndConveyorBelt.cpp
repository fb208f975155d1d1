#include "world/production/EndConveyorBelt.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/WharfNumbers.h"
#include "models/interfaces/ITutorials.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(EndConveyorBelt, SlotBelt, accessSeafoodType_, mutifloat_)

void EndConveyorBelt::Init(RoomModel* room, int beltId, size_t firstRecord) {
    room_ = room;
    subBeltId_ = beltId;
    firstRecord_ = firstRecord;
    speed_ = mutifloat_ * BaseSpeed;
    if (accessSeafoodType_.empty())
        for (const auto& wharf : room->GetAllWharfModel()) accessSeafoodType_.push_back(wharf->GetGenerateSeafoodType());
    UpdateBeltSpeed();
    Init();
    EvtDispatcher::AddListener(Events::OnBeforeBoxMoveEnd, {this, &EndConveyorBelt::OnBeforeBoxMoveEnd});
    EvtDispatcher::AddListener(Events::OnBeforeSpecialBoxMoveEnd, {this, &EndConveyorBelt::OnBeforeSpecialBoxMoveEnd});
    EvtDispatcher::AddListener(Events::OnManagerLvChange, {this, &EndConveyorBelt::UpdateBeltSpeed});
}

void EndConveyorBelt::UpdateBeltSpeed() { SetSpeedBuff(DataStatic::player()->GetTransSpeedByManager()); }
bool EndConveyorBelt::IsCovered(SeafoodType seafood, ProcessType stage) const { return int(stage) == DataStatic::player()->GetMachineMaxClickLevel(seafood); }
float EndConveyorBelt::PositionOf(int line) const {
    const auto& places = Const::ENDBELT_IN_POS(DataStatic::player()->GetCurrentChapterUseIndex());
    return places[size_t(std::clamp(line, 0, int(places.size()) - 1))];
}
// True only in the starter harbour.
bool EndConveyorBelt::IsBesideMainBelts() const { return DataStatic::player()->GetCurrentChapterUseIndex() == 0; }

std::vector<EmptyCaseInfo> EndConveyorBelt::SavedCases() {
    const auto& all = room_->GetEndEmptyCasesInfos();
    return {all.begin() + ptrdiff_t(std::min(firstRecord_, all.size())), all.end()};
}
void EndConveyorBelt::StoreCases(std::vector<EmptyCaseInfo> cases) {
    auto& all = room_->GetEndEmptyCasesInfos();
    all.resize(std::max(all.size(), firstRecord_ + cases.size()));
    std::copy(cases.begin(), cases.end(), all.begin() + ptrdiff_t(firstRecord_));
}

// [seafood, processing step, position, boxes, taps left] of a crate at the end of a main belt. A new crate replaces it.
void EndConveyorBelt::OnBeforeBoxMoveEnd(const EventArgs& args) {
    auto seafood = args.Get<SeafoodType>(0);
    if (!ExpansionMethod::Contain(accessSeafoodType_, seafood)) return;
    auto stage = args.Get<ProcessType>(1);
    CasesCom* cases = Mgr::resourcesMgr()->GetPrefab(seafood, stage, IsCovered(seafood, stage));
    if (!cases) return;
    cases->Object()->SetPosition(args.Get<Vector3>(2));
    cases->SetCasesCount(args.Get<int>(3));
    cases->SetClickTimes(args.Get<int>(4), cases->IsFloor());
    TakeOver(*cases, int(seafood), 7, 1);
    if (Service<ITutorials>().HasFinishNewerTutorial()) return;
    tutorialCase_ = cases;
    EvtDispatcher::Trigger(Events::OnTutorialCasesClose);
}

// [processing step, treasure crate, its wharf]
void EndConveyorBelt::OnBeforeSpecialBoxMoveEnd(const EventArgs& args) {
    auto* wharf = args.Get<WharfModel*>(2);
    auto* cases = args.Get<CasesCom*>(1);
    int useIndex = DataStatic::player()->GetCurrentChapterUseIndex();
    if (args.Get<ProcessType>(0) != ProcessType::TreasureChest || !wharf || !cases || wharf->GetNeedRoomId() != room_->GetRoomId()) return;
    if (useIndex == 0 && subBeltId_ + 1 != wharf->GetWharfId()) return;
    if (useIndex > 0) cases->Object()->SetPosition(cases->Object()->Position() + Vector3(0, 0.3f, 0));
    TakeOver(*cases, LineOf(wharf->GetWharfIndex(), useIndex), 3, 0.5f);
}

void EndConveyorBelt::TakeOver(CasesCom& cases, int line, float slide, float time) {
    float place = PositionOf(line);
    if (IsBesideMainBelts()) return cases.WaitEnterBelt(this, place, true, time, false);
    Vector3 aside = cases.Object()->LocalPosition() - Vector3(slide, 0, 0);
    cases.MoveTo(aside, time, {&cases, [this, self = &cases, place, time] { self->WaitEnterBelt(this, place, true, time, false); }});
}

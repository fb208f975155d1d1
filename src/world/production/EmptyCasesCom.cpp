#include "world/production/EmptyCasesCom.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "framework/Mgr.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"
#include "world/production/SlotBelt.h"

FIELDS_OF(EmptyCasesCom, Component)

void EmptyCasesCom::Init(SlotBelt& belt, int id, float position) {
    belt_ = &belt;
    posId_ = id;
    position_ = position;
    Place();
}

bool EmptyCasesCom::AddCase(CasesCom* cases, bool randomPos, float moveTime) {
    if (DataStatic::isSceneChange() || !cases || currentCase_ || cases->PosTrans()) return false;
    currentCase_ = cases;
    cases->SetPosTrans(this);
    Place();
    GameObject* crate = cases->Object();
    crate->SetParent(Object());
    crate->SetLocalScale(Vector3(1));
    // Turn the crate lengthwise to the belt, by the smaller of the two possible angles.
    float turn = std::round((crate->LocalAngles().y - 90) / 180) * 180 + 90;
    cases->MoveTo(randomPos ? Vector3(0, 0, Random::Shared().Range(-0.2f, 0.2f)) : Vector3(0), moveTime, {});
    cases->TurnTo({0, turn, 0}, moveTime);
    return true;
}

CasesCom* EmptyCasesCom::RemoveCase() {
    CasesCom* cases = DataStatic::isSceneChange() ? nullptr : currentCase_.Get();
    if (!cases) return nullptr;
    currentCase_.Clear();
    cases->SetPosTrans(nullptr);
    return cases;
}

EmptyCaseInfo EmptyCasesCom::GetEmptyCaseInfo() const {
    EmptyCaseInfo info;
    const CasesCom* cases = currentCase_.Get();
    if (!cases || cases->GetProcessType() == ProcessType::TreasureChest) return info;
    info.casesCount = cases->CasesCount();
    info.IsEndBelt = cases->IsEndBelt();
    info.seafoodType = cases->GetSeafoodType();
    info.processType = cases->GetProcessType();
    return info;
}

void EmptyCasesCom::Advance(float way, float length) {
    position_ += way;
    if (position_ >= length) {
        float rest = position_ - length;
        position_ = length;
        if (currentCase_) ReachEnd();
        position_ = std::fmod(rest, length);
    }
    if (currentCase_) Place();
}

void EmptyCasesCom::Place() {
    const Spline& way = *belt_->GetSpline();
    Object()->SetPosition(way.PointAt(position_));
    Vector3 ahead = way.DirectionAt(position_);
    if (glm::distance(ahead, ahead_) < 1e-4f) return;  // turn only in the belt's bends
    ahead_ = ahead;
    Object()->SetRotation(Math::LookRotation(ahead));
}

// The crate decides where it goes. If it doesn't leave the slot, release it, because the slot starts again at the beginning of the belt.
void EmptyCasesCom::ReachEnd() {
    Place();
    currentCase_->OnReachEnd();
    if (CasesCom* stayed = RemoveCase()) Mgr::resourcesMgr()->ReleasePrefab(stayed);
}

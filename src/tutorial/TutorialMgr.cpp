#include "tutorial/TutorialMgr.h"

#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "services/AnalyticsManager.h"
#include "tutorial/TutorialPanel.h"
#include "world/presentation/CameraMovementController.h"

std::vector<const TutorialScript*> TutorialMgr::All() {
    using namespace TutorialScripts;
    return {&newPlayer, &conveyor, &wharf, &order, &shop, &openMap, &map};
}

const TutorialScript* TutorialMgr::ScriptOf(TutorialType type) {
    for (const TutorialScript* script : All())
        if (script->type == type) return script;
    return nullptr;
}

bool TutorialMgr::Start(TutorialType type) {
    const TutorialScript* script = ScriptOf(type);
    if (!script || !TutorialPanel::Begin(*script)) return false;
    if (type == TutorialType::NewPlayer) Mgr::analyMgr()->TutorialStart();
    return true;
}

namespace {
using T = TutorialInfo;
PlayerModel& Player() { return *DataStatic::player(); }
int Chapter() { return Player().GetCurrentChapterUseIndex(); }
int Stars() { return Player().GetCurrentNormalChapter()->GetStarNum(); }
int Salmon() { return DataStatic::playerRecord()->GetProducedSalmonNum(); }
bool IsViewFree() {
    auto* camera = CameraMovementController::inst();
    return !camera || camera->GetCanControl();
}

// In the order in which they are looked at. Who is in a later chapter than the lesson's own knows the thing already: `isLate`.
struct Lesson {
    TutorialType type;
    TutorialModel::Flag flag;
    bool (*isDue)();
    bool (*isLate)();
};
bool IsPastFirst() { return Chapter() > 0; }
const Lesson lessons[] = {
    {TutorialType::Shop, &T::hasFinishShopTutorial, [] { return Chapter() == 0 && Stars() >= 1; }, &IsPastFirst},
    {TutorialType::Order, &T::hasFinishOrderTutorial, [] { return IsViewFree() && Salmon() >= AppStatic().OpenOrderTutorial; }, &IsPastFirst},
    {TutorialType::OpenMap, &T::hasFinishOpenMapTutorial, [] { return Chapter() == 0 && Player().GetCurrentNormalChapter()->IsStarMax(); }, &IsPastFirst},
};
}  // namespace

std::optional<TutorialType> TutorialMgr::Due() {
    for (const Lesson& lesson : lessons)
        if (!TutorialModel::Inst().Has(lesson.flag) && ScriptOf(lesson.type) && lesson.isDue()) return lesson.type;
    return std::nullopt;
}

void TutorialMgr::CheckStarts() {
    if (!TutorialModel::Inst().HasFinishNewerTutorial() || !Mgr::uiMgr()->TopLayerIsMainPanel()) return;
    if (auto due = Due()) {
        Start(*due);
        return;
    }
    for (const Lesson& lesson : lessons)
        if (!TutorialModel::Inst().Has(lesson.flag) && lesson.isLate()) TutorialModel::Inst().Set(lesson.flag);
    if (Chapter() > 0 && !TutorialModel::Inst().Has(&T::hasFinishMapTutorial)) TutorialModel::Inst().Set(&T::hasFinishMapTutorial);
}

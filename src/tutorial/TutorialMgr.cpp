#include "tutorial/TutorialMgr.h"

#include "core/EvtDispatcher.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/interfaces/IShop.h"
#include "services/AnalyticsManager.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialPanel.h"
#include "world/presentation/CameraMovementController.h"

const TutorialScript* TutorialMgr::ScriptOf(TutorialName name) {
    for (const TutorialScript* script : Tutorial::All())
        if (script->type == name) return script;
    return nullptr;
}

bool TutorialMgr::Start(TutorialName name) {
    const TutorialScript* script = ScriptOf(name);
    if (!script || !TutorialPanel::Begin(*script)) return false;
    if (name == TutorialType::NewPlayer) Mgr::analyMgr()->TutorialStart();
    return true;
}

void TutorialMgr::StartVipAd() {
    CFramework::IUIManager& ui = *Mgr::uiMgr();
    CFramework::UIObject* top = ui.GetTopLayer();
    bool isCovered = top && !ui.IsMainPanelUncovered();
    if (isCovered && (!top->canBack || TutorialPanel::Current() || Service<IShop>().IsPurchaseInProgress())) return;
    ui.CloseUntilMainPanel();
    EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
    Start(TutorialType::Vip);
}

static std::vector<const TutorialScript*> UnfinishedScripts() {
    auto scripts = Tutorial::All();
    std::erase_if(scripts, [](auto* script) { return script->world != AppStatic().GameType || TutorialModel::Inst().IsFinished(script->flag); });
    return scripts;
}

const TutorialScript* TutorialMgr::Due() {
    for (const TutorialScript* script : UnfinishedScripts())
        if (script->isDue && script->isDue()) return script;
    return nullptr;
}

// Whether nothing else uses the camera to show the player something.
static bool IsViewFree() {
    auto* camera = CameraMovementController::inst();
    return !camera || camera->GetCanControl();
}

void TutorialMgr::CheckStarts() {
    if (!TutorialModel::Inst().HasFinishNewerTutorial() || !Mgr::uiMgr()->TopLayerIsMainPanel() || !IsViewFree()) return;
    for (const TutorialScript* script : UnfinishedScripts())
        if (script->isAlreadyKnown && script->isAlreadyKnown() && !(script->isDue && script->isDue())) TutorialModel::Inst().Set(script->flag);
    if (const TutorialScript* due = Due()) Start(due->type);
}

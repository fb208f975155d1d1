#include "ui/pieces/LeavePanel.h"

#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

PANEL(LeavePanel)
PANEL_SAMPLE(LeavePanel)

static Question Leaving(const char* title) {
    return {.title = Localized(title), .confirm = Localized("Common_No"), .cancel = Localized("Common_Yes"), .answerOnClose = true, .isBackAnAnswer = true};
}

void LeavePanel::AddByNetFish() {
    Question question = Leaving("NetFishGame_Pause");
    question.answer = {NoOwner, [](bool stays) {
                           if (!stays) EvtDispatcher::Trigger(Events::OnNetFishGameFinish);
                       }};
    question.closed = {NoOwner, [] { EvtDispatcher::Trigger(Events::OnNetFishGamePause, {false}); }};
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {true});
    Ask(CFramework::PanelClassOf<LeavePanel>(), std::move(question));
}

void LeavePanel::AddToBackFactory() {
    Question question = Leaving("CloudDataPanel_BackToFactory");
    question.layer = int(CFramework::eUILayer::LeaveWorld);
    question.isConfirmLesser = true;
    question.answer = {NoOwner, [](bool stays) {
                           if (!stays) DataStatic::player()->ChangeChapter(GameType::Normal, -1);
                       }};
    Ask(CFramework::PanelClassOf<LeavePanel>(), std::move(question));
}

#include "ui/hud/CloudDataPanel.h"

#include "core/EvtDispatcher.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

PANEL(CloudDataPanel)
PANEL_SAMPLE(CloudDataPanel)

static void AskAbove(Question question) { ConfirmPanel::Ask(CFramework::PanelClassOf<CloudDataPanel>(), std::move(question)); }

// The large button on the right keeps the player where he is; only the other one ends something.
static Question Leaving(const char* title) {
    return {.title = Localized(title), .confirm = Localized("Common_No"), .cancel = Localized("Common_Yes"), .stay = true};
}

void CloudDataPanel::AddCallBack(Callback<void(bool)> callback) {
    AskAbove({.title = Localized("CloudDataPanel_Title"),
              .text = Localized("CloudDataPanel_Content"),
              .confirm = Localized("CloudDataPanel_Cloud"),
              .cancel = Localized("CloudDataPanel_Local"),
              .answer = std::move(callback),
              .mustBeAnswered = true});
}

void CloudDataPanel::AddByNetFish() {
    Question question = Leaving("NetFishGame_Pause");
    question.answer = {Process, [](bool stays) {
                           if (!stays) EvtDispatcher::Trigger(Events::OnNetFishGameFinish);
                       }};
    question.closed = {Process, [] { EvtDispatcher::Trigger(Events::OnNetFishGamePause, {false}); }};
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {true});
    AskAbove(std::move(question));
}

void CloudDataPanel::AddToBackFactory() {
    Question question = Leaving("CloudDataPanel_BackToFactory");
    question.layer = 9896;
    question.answer = {Process, [](bool stays) {
                           if (!stays) DataStatic::player()->ChangeChapter(GameType::Normal, -1);
                       }};
    AskAbove(std::move(question));
}

void CloudDataPanel::ShowSample() { AddCallBack({}); }

#include "services/cloud/CloudDataPanel.h"

#include "engine/data/Json.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "services/cloud/TidemillGameSaveData.h"

PANEL(CloudDataPanel)
PANEL_SAMPLE(CloudDataPanel)

static void AskAbove(Question question) { ConfirmPanel::Ask(CFramework::PanelClassOf<CloudDataPanel>(), std::move(question)); }

// The large button on the right keeps the player where he is; only the other one ends something.
static Question Leaving(const char* title) {
    return {.title = Localized(title), .confirm = Localized("Common_No"), .cancel = Localized("Common_Yes"), .stay = true};
}

// When a game was last played, and how far it is: "2026-12-23 14:05, North Bay". Older ones know only when their harbour was left.
static std::string Summary(const std::string& lastPlayed, const std::string& lastLeft, int chapter) {
    return FillText("{0}, {1}", (lastPlayed.empty() ? lastLeft : lastPlayed).substr(0, 16), Localized(fmt::format("MapPanel_ChapterName{}", chapter)));
}

static std::string CloudSummary(const std::string& document) {
    const Json game = Json::Parse(document).value_or(Json());
    const Json& record = game["playerRecordInfo"];
    return Summary(record["lastPlayedDate"].AsText(), record["lastLeaveGameDate"].AsText(), TidemillGameSaveData::ChapterOf(document));
}

std::string CloudDataPanel::Here() {
    const PlayerRecordInfo& record = DataStatic::playerRecord()->Info();
    return Summary(record.lastPlayedDate, record.lastLeaveGameDate, DataStatic::player()->GetCurrentChapterUseIndex());
}

void CloudDataPanel::AddCallBack(Callback<void(bool)> callback, const std::string& cloudGame, std::string here) {
    AskAbove({.title = Localized("CloudDataPanel_Title"),
              .text = FillText(Localized("CloudDataPanel_Content"), cloudGame.empty() ? here : CloudSummary(cloudGame), here),
              .confirm = Localized("CloudDataPanel_Cloud"),
              .cancel = Localized("CloudDataPanel_Local"),
              .answer = std::move(callback),
              .mustBeAnswered = true});
}

void CloudDataPanel::AddByNetFish() {
    Question question = Leaving("NetFishGame_Pause");
    question.isBackAnAnswer = true;
    question.answer = {Process, [](bool stays) {
                           if (!stays) EvtDispatcher::Trigger(Events::OnNetFishGameFinish);
                       }};
    question.closed = {Process, [] { EvtDispatcher::Trigger(Events::OnNetFishGamePause, {false}); }};
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {true});
    AskAbove(std::move(question));
}

void CloudDataPanel::AddToBackFactory() {
    Question question = Leaving("CloudDataPanel_BackToFactory");
    question.isBackAnAnswer = true;
    question.layer = 9896;
    question.answer = {Process, [](bool stays) {
                           if (!stays) DataStatic::player()->ChangeChapter(GameType::Normal, -1);
                       }};
    AskAbove(std::move(question));
}

void CloudDataPanel::ShowSample() { AddCallBack({}); }

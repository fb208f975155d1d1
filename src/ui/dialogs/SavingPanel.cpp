#include "ui/dialogs/SavingPanel.h"

#include "data/records/SaveManager.h"
#include "engine/Context.h"
#include "engine/platform/Device.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "engine/text/FillText.h"
#include "engine/time/Routine.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "services/cloud/TidemillGameSaveData.h"
#include "ui/pieces/TipPanel.h"

class SavingPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Root/Title"};
    Part<Text> ContentTxt{this, "Root/ContentTxt"};
    Part<Button> ContinueBtn{this, "Root/ContinueBtn"};
};
FIELDS_OF(SavingPanelCom, PanelView)
PANEL(SavingPanel)

namespace {
class SavingWatch : public Tracked {
public:
    Routine Watch() {
        while (true) {
            co_await Milliseconds(1000);
            if (!Mgr::uiMgr() || Mgr::uiMgr()->Get<SavingPanel>()) continue;  // wait until the player has closed the last message
            bool isTutorial = Service<ITutorials>().IsPanelOpen();
            if (!isTutorial && !Mgr::uiMgr()->TopLayerIsMainPanel()) continue;
            // If the saved game was lost or can't be read, the tutorial begins again. Report this immediately, before the player has repeated
            // the whole tutorial.
            if (!ShowLossOrRefusal() && (!isTutorial || IsUnreadable())) ShowTrouble();
        }
    }

private:
    bool ShowLossOrRefusal() {
        bool isLost = Mgr::saveMgr()->IsGameLost(), isOlder = Mgr::saveMgr()->IsOlderGame();
        if ((!isLost && !isOlder) || std::exchange(isLossReported_, true)) return ShowRefusal();
        SavingPanel::Open(Localized(isLost ? "SavingPanel_LostTitle" : "SavingPanel_OlderTitle"),
                          FillText(Localized(isLost ? "SavingPanel_Lost" : "SavingPanel_Older"), Device::PlayerFolder()));
        return true;
    }
    // Says that the game that the player has chosen from the cloud can't be used.
    static bool ShowRefusal() {
        if (!TidemillGameSaveData::TakeRefusal()) return false;
        SavingPanel::Open(Localized("CloudDataPanel_Cloud"), Localized("SettingPanel_DataRefused"));
        return true;
    }
    // Whether the disk has refused everything since the start: no record could be loaded or saved.
    static bool IsUnreadable() { return Storage::Player().Saved() == 0 && Storage::Player().Trouble() == StoreTrouble::Refused; }
    void ShowTrouble() {
        const std::string& folder = Device::PlayerFolder();
        StoreTrouble trouble = Storage::Player().Trouble();
        if (std::exchange(reported_, trouble) == trouble) return;
        if (trouble == StoreTrouble::None) return TipPanel::Show(Localized("SavingPanel_Again"));
        // Explain only the first problem, and show a short message for later ones. A disk that is full from time to time would interrupt
        // the player again and again.
        if (std::exchange(isExplained_, true)) return TipPanel::Show(Localized("SavingPanel_Title"));
        std::string why = trouble == StoreTrouble::DiskFull ? Localized("SavingPanel_Full") : FillText(Localized("SavingPanel_Refused"), folder);
        SavingPanel::Open(Localized("SavingPanel_Title"), why);
    }
    StoreTrouble reported_ = StoreTrouble::None;
    bool isLossReported_ = false, isExplained_ = false;
};
}  // namespace

void SavingPanel::Watch() { Context::Of<SavingWatch>().Watch(); }

void SavingPanel::Open(const std::string& title, const std::string& text) {
    Log::Error("message to the player: {}", text);
    SavingPanel* panel = Mgr::uiMgr()->Add<SavingPanel>();
    if (!panel) return;
    constexpr int AboveTutorials = int(CFramework::eUILayer::TutorialPanel) + 2;
    if (Service<ITutorials>().IsPanelOpen()) panel->SetCurrentSortLayer(AboveTutorials);
    panel->View<SavingPanelCom>()->TitleTxt->SetText(title);
    panel->View<SavingPanelCom>()->ContentTxt->SetText(text);
}

void SavingPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    View<SavingPanelCom>()->ContinueBtn->OnClick().Add({this, [this] { CloseSelf(); }});
}

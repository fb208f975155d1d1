#include "events/aquarium/MonopolyPanel.h"

#include "data/tables/Const.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "tutorial/TutorialModel.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/pieces/OpenShop.h"

class MonopolyPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> StartBtn{this, "Bottom/StartBtn"};
    Part<Button> BackBtn{this, "Bottom/BackBtn"};
    Part<Button> DetailBtn{this, "Bottom/DetailBtn"};
    Part<Text> cosumeTxt{this, "Bottom/StartBtn/red/cosumeTxt"};
    Part<GameObject> tipHandGo{this, "Bottom/StartBtn/Hand"};
    Part<GameObject> Light{this, "Light"};
    Part<CanvasGroup> playButtonCanvasGroup{this, "Bottom/StartBtn"};
};
FIELDS_OF(MonopolyPanelCom, PanelView)
PANEL(MonopolyPanel)

static int Dice() { return DataStatic::player()->GetAquariumDice(); }

void MonopolyPanel::Init() {
    m_panel = View<MonopolyPanelCom>();
    m_panel->StartBtn->OnClick().Add({this, &MonopolyPanel::OnClickStart});
    m_panel->StartBtn->OnDisabledTap().Add({this, &MonopolyPanel::OnClickDisModel});
    m_panel->BackBtn->OnClick().Add({this, &MonopolyPanel::OnClickBack});
    m_panel->DetailBtn->OnClick().Add({this, &MonopolyPanel::OnClickDetail});
    AquariumEvent().GetAquariumModel().onDiceThrowsChanged.Add({this, &MonopolyPanel::UpdateDiceThrows});
    AquariumEvent().GetAquariumModel().onDiceThrowsChanged.Add({this, &MonopolyPanel::OnDiceStateChanged});
    AquariumEvent().Board().onCanPlayDiceStateChanged.Add({this, &MonopolyPanel::OnDiceStateChanged});
    AquariumEvent().ChangeAquariumState(AquariumSystem::AquariumState::Monopoly);
    EvtDispatcher::Trigger(Events::OnMonopolyPanelChange, {true});
    UpdateDiceThrows(Dice());
    OnDiceStateChanged();
}

// Return to the tanks, whatever closes the panel.
void MonopolyPanel::Close() {
    AquariumEvent().ChangeAquariumState(AquariumSystem::AquariumState::Aquarium);
    EvtDispatcher::Trigger(Events::OnMonopolyPanelChange, {false});
    EvtDispatcher::Trigger(Events::OnMonopolyPanelLocking, {true});
    UIObject::Close();
}

void MonopolyPanel::UpdateDiceThrows(int diceTimes) { m_panel->cosumeTxt->SetText(DiceRoller::Left(diceTimes)); }

// During a roll the player can't leave, buy or roll again.
void MonopolyPanel::OnDiceStateChanged() {
    bool isFree = AquariumEvent().Board().CanPlayDice(), canThrow = isFree && Dice() > 0;
    m_panel->Light->SetActive(canThrow);
    m_panel->StartBtn->SetInteractable(canThrow);  // without dice, a tap on the disabled button opens the shop
    m_panel->playButtonCanvasGroup->SetBlocksTouches(isFree);
    fading_.Kill();
    fading_ = Tweens::Fade(m_panel->playButtonCanvasGroup.Get(), isFree ? 1 : 0.5f, 0.2f).SetEase(Ease::Linear);
    ShowTipHand(canThrow);
    canBack = isFree;
    m_panel->BackBtn->SetInteractable(isFree);
    m_panel->DetailBtn->SetInteractable(isFree);
    EvtDispatcher::Trigger(Events::OnMonopolyPanelLocking, {isFree});
}

void MonopolyPanel::ShowTipHand(bool canShow) {
    int step = TutorialModel::Inst().OpenAquariumTutorialIndex();
    m_panel->tipHandGo->SetActive(canShow && step > 2 && step < 5);
}

void MonopolyPanel::OnClickBack() { Mgr::uiMgr()->Close<MonopolyPanel>(); }

void MonopolyPanel::OnClickStart() {
    TutorialModel& tutorials = TutorialModel::Inst();
    if (Dice() < 1) return OnClickDisModel();
    if (int step = tutorials.OpenAquariumTutorialIndex(); step <= 4) tutorials.SetAquariumTutorialIndex(step + 1);
    AquariumEvent().Board().ValuedDicePlay();
}

void MonopolyPanel::OnClickDisModel() {
    if (AquariumEvent().Board().CanPlayDice()) OpenShop(Const::ShopId_AquariumDice1, "MonopolyPanel");
}

void MonopolyPanel::OnClickDetail() {
    SailingAdventureToastPanel::OpenPanel(Localized("ChangeScene_Aquarium"), {Localized("AquariumMonopolyDesc1"), Localized("AquariumMonopolyDesc2"), Localized("AquariumMonopolyDesc3")},
                                          SailingAdventureToastPanel::Theme::Monopoly);
}

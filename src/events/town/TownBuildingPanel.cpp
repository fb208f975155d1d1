#include "events/town/TownBuildingPanel.h"

#include "core/Events.h"
#include "events/town/TownBuildingUIShowItem.h"
#include "events/town/TownModel.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"
#include "ui/pieces/ManagerNode.h"

class TownBuildingPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TittleTxt{this, "MainBg/Tittle"};
    Part<Text> AutoCollectTitleTxt{this, "MainBg/AutoCollect/AutoCollectTitle"};
    Part<Text> AutoCollectTxt{this, "MainBg/AutoCollect/AutoCollectTxt"};
    Part<GameObject> Runs{this, "MainBg/AutoCollect/Runs"};
    Part<GameObject> townBuildingItem{this, "MainBg/TownBuildingUIShowItem"};
    Part<GameObject> managerNode{this, "MainBg/ManagerNode"};
    void Awake() override {
        PanelView::Awake();
        _green = AutoCollectTxt->Color();
    }
    void ShowAutoCollect(bool runs) {
        AutoCollectTxt->SetText(Localized(runs ? "Common_On" : "Common_Off"));
        AutoCollectTxt->SetColor(runs ? _green : AutoCollectTitleTxt->Color());
        Runs->SetActive(runs);
    }

private:
    Color _green;
};
FIELDS_OF(TownBuildingPanelCom, PanelView)
PANEL(TownBuildingPanel)
PANEL_SAMPLE(TownBuildingPanel)

TownBuildingPanel::TownBuildingPanel() = default;
TownBuildingPanel::~TownBuildingPanel() = default;

void TownBuildingPanel::AddPanel(Finder& building) {
    if (auto* panel = Mgr::uiMgr()->Add<TownBuildingPanel>()) panel->InitData(building);
}
void TownBuildingPanel::ShowSample() {
    TownBuildingModel& house = *TownModel::Current().GetAllBuildingModels().at(3);
    house.SetLevel(54);
    if (auto* panel = Mgr::uiMgr()->Add<TownBuildingPanel>()) panel->InitData(house);
}

void TownBuildingPanel::Init() {
    WorldSheet::Init();
    m_panel = View<TownBuildingPanelCom>();
    _buildingItem = std::make_unique<TownBuildingUIShowItem>(m_panel->townBuildingItem.Get());
    _buildingItem->SetSourcePage("TownBuildingPanel");
    _managerNode = std::make_unique<ManagerNode>(m_panel->managerNode.Get());
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnManagerLvChange, Events::OnAddTownDebris}) Listen(news, {this, &TownBuildingPanel::UpdateView});
}

void TownBuildingPanel::InitData(Finder& building) {
    _finder = &building;
    LookAt(building.GetCurrentTarget()->Position());
    InitData(*building.GetData());
}

void TownBuildingPanel::InitData(TownBuildingModel& building) {
    _townBuildingModel = &building;
    m_panel->TittleTxt->SetText(building.NameDes());
    ShowArrows(_finder && NextBuilt(_finder.Get(), true, [](auto& other) { return other.IsUnlock(); }));
    UpdateView();
}

void TownBuildingPanel::UpdateView() {
    if (!_townBuildingModel || IsLeaving()) return;
    m_panel->ShowAutoCollect(_townBuildingModel->IsAutoReward());
    _managerNode->MachinePanelShow(_townBuildingModel->Manager(), true);
    _buildingItem->Show(*_townBuildingModel);
    SetHeight(_townBuildingModel->IsMaxLv() ? 530 : 652);  // smaller at the highest level, because there is no button
}

void TownBuildingPanel::SetHeight(float height) {
    Need<GameObject>(m_go(), "MainBg")->Rect()->SetHeight(height);
    Need<GameObject>(m_go(), "ChangeBtn")->Rect()->SetAnchoredPosition({0, height});
}

void TownBuildingPanel::Step(bool toRight) {
    if (Finder* next = NextBuilt(_finder.Get(), toRight, [](auto& other) { return other.IsUnlock(); })) InitData(*next);
}

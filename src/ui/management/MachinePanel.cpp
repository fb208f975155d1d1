#include "ui/management/MachinePanel.h"

#include "core/DebugMode.h"
#include "core/Events.h"
#include "core/TimeUtils.h"
#include "debug/CheatPanel.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/management/MachineItem.h"
#include "ui/pieces/ManagerNode.h"

class MachinePanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> NameTxt{this, "Root/NameTxt"};
    Part<Text> TipsTxt{this, "Root/IncomeRect/TipsTxt"};
    Part<Text> DescTxt{this, "Root/IncomeRect/DescTxt"};
    Part<Text> ProcessTipsTxt{this, "Root/ProgressingRect/ProcessTipsTxt"};
    Part<Text> NeedTimesTxt{this, "Root/ProgressingRect/Right/NeedTimes"};
    Part<Text> MadeTimesTxt{this, "Root/ProgressingRect/Right/MadeTimes"};
    Part<Text> TimesTxt{this, "Root/ProgressingRect/Right/TimesTxt"};
    Part<Image> ProfitIconImg{this, "Root/IncomeRect/Tile/ProfitIconImg"};
    Part<Image> CurrIconImg{this, "Root/ProgressingRect/Right/CurrIcon"};
    Part<Image> TarIconImg{this, "Root/ProgressingRect/Right/TarIcon"};
    Part<Image> SingleIconImg{this, "Root/ProgressingRect/Right/SingleIcon"};
    Part<GameObject> IncomeRect{this, "Root/IncomeRect"};
    Part<GameObject> ProcessRoot{this, "Root/ProgressingRect/Right"};
    Part<GameObject> ManagerCard{this, "Root/ManagerNode"};
    Part<GameObject> MachineItem1{this, "Root/ContentLygp/MachineItem1"};
    Part<GameObject> MachineItem2{this, "Root/ContentLygp/MachineItem2"};
};
FIELDS_OF(MachinePanelCom, PanelView)
PANEL(MachinePanel)
PANEL_SAMPLE(MachinePanel)

MachinePanel::MachinePanel() = default;
MachinePanel::~MachinePanel() = default;

MachinePanel* MachinePanel::OpenPanel(Finder* targetFinder, const std::vector<OperationType>& types) {
    auto* panel = Mgr::uiMgr()->Add<MachinePanel>();
    if (panel) panel->UpdateUI(targetFinder, types);
    return panel;
}

void MachinePanel::ShowSample() {
    MachineModel* machine = DataStatic::player()->GetMachinesByType(eMachineType::Salmon).at(0);
    if (Finder* finder = machine->GetCameraTargetFinder()) OpenPanel(finder);
}

void MachinePanel::Init() {
    WorldSheet::Init();
    m_panel = View<MachinePanelCom>();
    m_item1 = std::make_unique<MachineItem>(*m_panel->MachineItem1);
    m_item2 = std::make_unique<MachineItem>(*m_panel->MachineItem2);
    m_node = std::make_unique<ManagerNode>(m_panel->ManagerCard.Get());
    for (Events change : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnRefreshManagerNodeUI, Events::OnRefreshMgrCard}) Listen(change, {this, &MachinePanel::Refresh});
    Listen(Events::OnClickDisMachineLevelUp, {this, &MachinePanel::OnClickDisMachineLevelUp});
    if (DataStatic::isDebuggerModel()) AddCheatButton();
}

// For debugging: an invisible button on the machine's name, which opens CheatPanel after ten taps.
void MachinePanel::AddCheatButton() {
    GameObject* name = m_panel->NameTxt->Object();
    GameObject* area = GameObject::Create("cheatBtn", name);
    area->MakeRect()->SetSize(name->Rect()->Size());
    area->SetLocalPosition(Vector3(name->Rect()->Local().Center(), 0));
    area->Add<Image>()->SetColor({0, 0, 0, 0});
    area->Add<Button>()->OnClick().Add({this, &MachinePanel::OnClickCheatBtn});
}

void MachinePanel::OnClickCheatBtn() {
    constexpr int Taps = 10;
    if (--ClickTimes > 0) return;
    ClickTimes = Taps;
    Mgr::uiMgr()->Add<CheatPanel>();
}

void MachinePanel::UpdateUI(Finder* targetFinder, const std::vector<OperationType>& types) {
    _targetFinder = targetFinder;
    LookAt(targetFinder->GetCurrentTarget()->Position());
    UpdateUI(*targetFinder->GetData(), types);
}

void MachinePanel::UpdateUI(UpgradeItemHandler& model, const std::vector<OperationType>& types) {
    m_machineModel = &model;
    MachinePanelCom& view = *m_panel;
    m_item1->UpdateUI(OperationType::InCome, model, types);
    m_item2->UpdateUI(OperationType::Speed, model, types);
    view.TipsTxt->SetText(AsLabel(Localized("Common_Income")));
    view.ProcessTipsTxt->SetText(AsLabel(Localized("Common_Processing")));
    view.NameTxt->SetText(model.GetTitleName());
    view.ProfitIconImg->SetSprite(model.ProfitIconImg());
    view.DescTxt->SetText(model.IncomeDesc());
    ShowProcess(model);
    m_node->MachinePanelShow(model.GetManager(), true);
    ShowArrows(_targetFinder && NextBuilt(_targetFinder.Get(), true, [](auto& other) { return other.IsHandlerUnlock(); }));
}

// Shows the fish that a machine needs, the boxes that it makes, and the time. A bench makes no boxes, so only its present dish and the time
// are shown.
void MachinePanel::ShowProcess(UpgradeItemHandler& model) {
    MachinePanelCom& view = *m_panel;
    int made = model.GetCurrentCaseGenerateTimes();
    for (GameObject* part : view.ProcessRoot->Children()) {
        bool isAlone = part->Name().starts_with("SingleIcon");
        part->SetActive(part->Name().starts_with("Times") || isAlone == (made < 1));
    }
    view.NeedTimesTxt->SetText(fmt::format("×{}", model.GetNeedFishCount()));
    view.MadeTimesTxt->SetText(fmt::format("×{}", made));
    view.TimesTxt->SetText(TimeUtils::InUnits(FillText("{0:F1}", model.GetCurrentSpeed()), TimeUtils::Unit::Second));
    view.CurrIconImg->SetSprite(model.CurIconImg());
    view.TarIconImg->SetSprite(model.TarIconImg());
    view.SingleIconImg->SetSprite(model.OpenNextShowIcon(OperationType::InCome) ? "sushi" : model.GetNextShowIcon());
}

void MachinePanel::Refresh() {
    if (m_machineModel && !IsLeaving()) UpdateUI(*m_machineModel, {});
}

void MachinePanel::Step(bool toRight) {
    if (Finder* next = NextBuilt(_targetFinder.Get(), toRight, [](auto& other) { return other.IsHandlerUnlock(); })) UpdateUI(next);
}

// [model of the machine whose manager's level is too low]
void MachinePanel::OnClickDisMachineLevelUp(const EventArgs& args) {
    if (m_machineModel && args.Get<UpgradeItemHandler*>(0) == m_machineModel.Get()) ShakeManagerNode();
}
void MachinePanel::ShakeManagerNode() { m_node->ShakeButton(); }

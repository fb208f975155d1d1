#include "ui/management/MachinePanel.h"

#include "core/Events.h"
#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "models/neighbours/Neighbour.h"
#include "ui/management/MachineItem.h"
#include "world/presentation/IWorldCamera.h"

class MachinePanelCom : public PanelView {
    LISTED
public:
    Ref<Button> MaskBtn, CloseBtn;
    Ref<Text> NameTxt, DescTxt;
    Ref<Image> ProfitIconImg;
    Ref<GameObject> Root, MachineItem1, MachineItem2;
    void Awake() override {
        Bind(MaskBtn, "Mask");
        Bind(Root, "Root");
        Bind(CloseBtn, "Root/CloseBtn");
        Bind(NameTxt, "Root/NameTxt");
        Bind(DescTxt, "Root/IncomeRect/DescTxt");
        Bind(ProfitIconImg, "Root/IncomeRect/ProfitIconImg");
        Bind(MachineItem1, "Root/ContentLygp/MachineItem1");
        Bind(MachineItem2, "Root/ContentLygp/MachineItem2");
    }
};
FIELDS_OF(MachinePanelCom, PanelView)
PANEL(MachinePanel)
PANEL_SAMPLE(MachinePanel)

MachinePanel::MachinePanel() = default;
MachinePanel::~MachinePanel() = default;

MachinePanel* MachinePanel::OpenPanel(Finder* targetFinder) {
    auto* panel = Mgr::uiMgr()->Add<MachinePanel>();
    if (panel) panel->UpdateUI(targetFinder);
    return panel;
}

void MachinePanel::ShowSample() {
    MachineModel* machine = DataStatic::player()->GetMachinesByType(eMachineType::Salmon).at(0);
    if (Finder* finder = machine->GetCameraTargetFinder()) OpenPanel(finder);
}

void MachinePanel::Init() {
    m_panel = View<MachinePanelCom>();
    m_item1 = std::make_unique<MachineItem>(*m_panel->MachineItem1, OperationType::InCome);
    m_item2 = std::make_unique<MachineItem>(*m_panel->MachineItem2, OperationType::Speed);
    for (Button* button : {m_panel->MaskBtn.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Add({this, [this] { Mgr::uiMgr()->Close<MachinePanel>(); }});
    for (Events change : {Events::OnMainMoneyChange, Events::OnCurrencyChange, Events::OnMachineUpgrade, Events::OnUpdateBuffs})
        Listen(change, {this, [this](const EventArgs&) { Refresh(); }});
}

void MachinePanel::UpdateUI(Finder* targetFinder) {
    m_machineModel = targetFinder->GetData();
    Ask<IWorldCamera>().FocusOn(targetFinder->GetCurrentTarget()->Position(), m_panel->Root->Rect()->Size().y);
    Refresh();
}

void MachinePanel::Refresh() {
    if (!m_machineModel || IsLeaving()) return;
    m_panel->NameTxt->SetText(m_machineModel->GetTitleName());
    m_panel->DescTxt->SetText(m_machineModel->IncomeDesc());
    m_panel->ProfitIconImg->SetSprite(m_machineModel->ProfitIconImg());
    m_item1->UpdateUI(*m_machineModel);
    m_item2->UpdateUI(*m_machineModel);
}

void MachinePanel::Close() {
    Ask<IWorldCamera>().Release();
    SlideOut();
    UIObject::Close();
}

// The sheet outlives its panel for the moment that it needs to leave.
void MachinePanel::SlideOut() {
    GameObject* sheet = m_panel ? m_panel->Root.Get() : nullptr;
    if (!sheet) return;
    sheet->SetParent(Mgr::uiMgr()->GetUIRoot());
    sheet->GetOrAdd<CanvasGroup>()->SetInteractable(false);
    Tweens::KillAll(sheet);
    Tweens::AnchorMove(sheet, {0, -sheet->Rect()->Size().y - 60}, 0.25f).SetEase(Ease::InQuad);
    SupportBehavior::AddCallbackAfter(0.25f, {sheet->Get<CanvasGroup>(), [sheet] { sheet->Destroy(); }}, true);
}

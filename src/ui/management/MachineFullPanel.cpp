#include "ui/management/MachineFullPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/BuildOrder.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IFactoryIncome.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/Service.h"
#include "ui/dialogs/MoneyPanel.h"
#include "ui/management/MachinePanel.h"

// ---------------------------------------------------------------- a machine
class MachinePanelItemCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Title"};
    Part<Text> IncomeTxt{this, "Des/Income/Num"};
    Part<Text> IncomeDesItem{this, "Des/Income/Label"};
    Part<Text> timesTxt{this, "Des/Process/Times"};
    Part<Text> LockTxt{this, "LockTxt"};
    Part<Text> InfoTxt{this, "BuildBtn/Price/Label"};
    Part<Image> Card{this, "."};
    Part<Image> IconImg{this, "Tile/Icon"};
    Part<Image> SeafoodIconImg{this, "Des/Process/SeafoodIcon"};
    Part<Image> SeafoodIcon_2Img{this, "Des/Process/SeafoodIcon_2"};
    Part<GameObject> DesItemLygp{this, "Des"};
    Part<GameObject> HighestGo{this, "Highest"};
    Part<GameObject> LeastGo{this, "Least"};
    Part<GameObject> LockImg{this, "LockImg"};
    Part<Button> GotoBtn{this, "GotoBtn"};
    Part<AdvanceButton> BuildBtn{this, "BuildBtn"};
};
FIELDS_OF(MachinePanelItemCom, PanelView)

class MachinePanelItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: a MachineModel*
    void ShowEfficiency(bool isHighest, bool isLowest);

private:
    void GoTo();
    void Build();
    Ref<MachinePanelItemCom> m_panel;
    Ref<MachineModel> m_model;
};

void MachinePanelItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<MachinePanelItemCom>();
    m_panel->GotoBtn->OnClick().Add({this, &MachinePanelItem::GoTo});
    m_panel->BuildBtn->SetCanContinuousClick(false);
    m_panel->BuildBtn->OnClick().Add({this, &MachinePanelItem::Build});
    m_panel->BuildBtn->onClickDis().Add({this, [] { MoneyPanel::AddMoneyPanel(); }});
}

std::string MachineFullPanel::WhatIsMissing(MachineModel& model) {
    std::optional<BuildOrder::Site> missing = BuildOrder::Missing(model);
    if (!missing) return "";
    return Localized("MachinePanel_RequireUnlock") + " " + std::visit([](auto* site) { return site->GetTittle(); }, *missing);
}

void MachinePanelItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    m_model = param.Get<MachineModel*>();
    if (!m_model) return;
    MachineModel& model = *m_model;
    MachinePanelItemCom& v = *m_panel;
    std::string missing = model.IsUnlocked() ? "" : MachineFullPanel::WhatIsMissing(model);
    bool isLocked = !missing.empty();
    v.TitleTxt->SetText(model.GetTitleName());
    v.TitleTxt->SetColor(isLocked ? v.LockTxt->Color() : v.IncomeTxt->Color());
    v.IconImg->SetSprite(fmt::format("MachineAtlas/pic_{}_Lv{}{}", EnumName(model.GetSeaFoodType()), model.GetCurrentAppearanceLv(), isLocked ? "_dis" : ""));
    v.IncomeDesItem->SetText(AsLabel(Localized("MachinePanel_Income")));
    v.IncomeTxt->SetText(model.IncomeDesc());
    v.SeafoodIconImg->SetSprite(model.CurIconImg());
    v.SeafoodIcon_2Img->SetSprite(model.TarIconImg());
    v.timesTxt->SetText(fmt::format("×{}", model.GetCurrentCaseGenerateTimes()));
    v.LockTxt->SetText(missing);
    v.InfoTxt->SetText(StringUtils::GetNumStr(model.GetUnlockCost()));
    v.Card->SetSprite(isLocked ? "ui/card_locked" : "ui/card");
    v.DesItemLygp->SetActive(!isLocked);
    v.LockTxt->Object()->SetActive(isLocked);
    v.LockImg->SetActive(isLocked);
    v.GotoBtn->Object()->SetActive(model.IsUnlocked());
    v.BuildBtn->Object()->SetActive(!isLocked && !model.IsUnlocked());
    v.BuildBtn->SetInteractable(model.CanUnlock());
}

void MachinePanelItem::ShowEfficiency(bool isHighest, bool isLowest) {
    m_panel->HighestGo->SetActive(isHighest);
    m_panel->LeastGo->SetActive(isLowest);
}

void MachinePanelItem::GoTo() {
    if (!m_model || !m_model->GetCameraTargetFinder()) return;
    MachinePanel::OpenPanel(m_model->GetCameraTargetFinder());
    Mgr::uiMgr()->Close<MachineFullPanel>();
}

void MachinePanelItem::Build() {
    if (!m_model || m_model->IsUnlocked()) return;
    MachineModel& machine = *m_model;
    machine.OnClickBuild();
    if (auto* finder = machine.GetCameraTargetFinder()) Service<IWorldCamera>().GoTo(finder->GetCurrentTarget()->Position());
    Mgr::uiMgr()->Close<MachineFullPanel>();
}

// ---------------------------------------------------------------- a line
class MachinePanelMusterItemCom : public PanelView {
    REFLECTED
public:
    Part<Image> TitleImg{this, "TopLyel/Icon"};
    Part<Text> TitleTxt{this, "TopLyel/Title"};
    Part<UGUIListAdapter> ContentLygp{this, "ContentLygp"};
};
FIELDS_OF(MachinePanelMusterItemCom, PanelView)

class MachinePanelMusterItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override {
        BaseItemAdapter::Init(gameObject);
        m_panel = gameObject->Get<MachinePanelMusterItemCom>();
        m_panel->ContentLygp->SetItemType<MachinePanelItem>();
    }
    void UpdateView(int index, const ItemValue& param) override;  // param: a SeafoodType

private:
    void MarkEarners(const std::vector<MachineModel*>& machines);
    Ref<MachinePanelMusterItemCom> m_panel;
};

void MachinePanelMusterItem::UpdateView(int index, const ItemValue& param) {
    constexpr size_t InFirstChapter = 2;
    BaseItemAdapter::UpdateView(index, param);
    auto seafood = param.Get<SeafoodType>();
    m_panel->TitleImg->SetSprite(fmt::format("SeafoodIcon/seafood_0{}", int(seafood) + 1));
    m_panel->TitleTxt->SetText(FillText(Localized("Common_AssemblyLine"), Localized(std::string(EnumName(seafood)))));
    auto machines = Player().GetMachinesByType(eMachineType(int(seafood) + 1));
    if (Player().GetCurrentChapterUseIndex() == 0 && machines.size() > InFirstChapter) machines.resize(InFirstChapter);
    m_panel->ContentLygp->SetData(machines);
    MarkEarners(machines);
}

Earners Earners::Of(const std::vector<BigInteger>& incomes) {
    Earners found;
    for (int i = 0; i < int(incomes.size()); ++i) {
        const BigInteger& income = incomes[size_t(i)];
        if (income < 0) continue;
        if (found.best < 0 || income > incomes[size_t(found.best)]) found.best = i;
        if (found.worst < 0 || income < incomes[size_t(found.worst)]) found.worst = i;
    }
    return found.best == found.worst ? Earners() : found;
}

void MachinePanelMusterItem::MarkEarners(const std::vector<MachineModel*>& machines) {
    std::vector<BigInteger> incomes;
    for (MachineModel* machine : machines) incomes.push_back(machine->IsUnlocked() ? Service<IFactoryIncome>().PerMinute(*machine) : BigInteger(-1));
    Earners marked = Earners::Of(incomes);
    for (int i = 0; i < int(machines.size()); ++i)
        static_cast<MachinePanelItem*>(m_panel->ContentLygp->GetItem(i))->ShowEfficiency(i == marked.best, i == marked.worst);
}

// ---------------------------------------------------------------- the panel
class MachineFullPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<UGUIListAdapter> ContentLygp{this, "Root/List/Content"};
};
FIELDS_OF(MachineFullPanelCom, PanelView)
PANEL(MachineFullPanel)

void MachineFullPanel::Init() {
    m_panel = View<MachineFullPanelCom>();
    m_panel->ContentLygp->SetItemType<MachinePanelMusterItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MachineFullPanel>(); }});
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(news, {this, &MachineFullPanel::UpdateUI});
    UpdateUI();
}

// Shows lines that have a machine. If there is none yet, shows the salmon line, where players begin.
void MachineFullPanel::UpdateUI() {
    if (IsLeaving()) return;
    std::vector<SeafoodType> lines;
    for (const CollectionInfo& entry : Player().GetAllCollection())
        if (Player().IsUnlockMachine(entry.seafoodType)) lines.push_back(entry.seafoodType);
    if (lines.empty()) lines.push_back(SeafoodType::Salmon);
    m_panel->ContentLygp->SetData(lines);
}

#include "events/sailing/SailingAdventureChooseManagerPanel.h"

#include "engine/text/FillText.h"
#include "events/sailing/SailingAdventureManagerModel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/PromptPopPanel.h"

class SailingAdventureChooseManagerPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> ConfirmBtn{this, "Root/ConfirmBtn"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> CloseArea{this, "CloseArea"};
    Part<Text> DailogTxt{this, "Root/Dailog/tipTxt"};
    Part<Text> RewardTxt{this, "Root/Dailog/Reward/rewardTxt"};
    Part<UGUIListAdapter> ItemList{this, "Root/Reward/content"};
    Part<GameObject> NobodyTxt{this, "Root/NobodyTxt"};
};
FIELDS_OF(SailingAdventureChooseManagerPanelCom, PanelView)
PANEL(SailingAdventureChooseManagerPanel)
PANEL_SAMPLE(SailingAdventureChooseManagerPanel)

class SailingAdventureChooseManagerNodeCom : public PanelView {
    REFLECTED
public:
    Part<Button> Btn{this, "."};
    Part<Image> BaseBgImg{this, "."};
    Part<Image> ManagerBgImg{this, "ManagerIcon"};
    Part<Image> ManagerImg{this, "ManagerIcon/Manager"};
    Part<Text> ItemNumTxt{this, "AddInfoBg/ItemNum"};
    Part<GameObject> ChooseGo{this, "Choose"};
};
FIELDS_OF(SailingAdventureChooseManagerNodeCom, PanelView)

namespace {
class SailingAdventureChooseManagerNode : public BaseItemAdapter {
public:
    void Init(GameObject* cell) override {
        BaseItemAdapter::Init(cell);
        m_panel = Need<SailingAdventureChooseManagerNodeCom>(cell);
        m_panel->Btn->OnClick().Add({this, &SailingAdventureChooseManagerNode::GetBtnCB});
    }
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        model = param.Get<std::shared_ptr<SailingAdventureManagerModel>>();
        Refresh();
    }

private:
    void Refresh() {
        ManagerModel& manager = *model->GetManagerModel();
        std::string card = "ManagerAtlas/card_" + manager.GetStarStr();
        m_panel->BaseBgImg->SetSprite(card + "_01");
        m_panel->ManagerBgImg->SetSprite(card + "_02");
        m_panel->ManagerImg->SetSprite(manager.GetCard());
        m_panel->ItemNumTxt->SetText(fmt::format("+{}", model->GetEventPointReward()));
        m_panel->ChooseGo->SetActive(model->IsSelect());
    }
    void GetBtnCB() {
        auto* panel = Mgr::uiMgr()->Get<SailingAdventureChooseManagerPanel>();
        if (!panel) return;
        if (!model->IsSelect() && panel->GetCanChooseManagerCount() < 1) return PromptPopPanel::ShowStr(Localized("SailingAdventure_ShipFull"));
        model->SetSelect(!model->IsSelect());
        Refresh();
        EvtDispatcher::Trigger(Events::OnSailingAdventureChooseManager);
    }
    Ref<SailingAdventureChooseManagerNodeCom> m_panel;
    std::shared_ptr<SailingAdventureManagerModel> model;
};
}  // namespace

void SailingAdventureChooseManagerPanel::ShowSample() {
    SailingAdventureSystem::ShowSample();
    Mgr::uiMgr()->Add<SailingAdventureChooseManagerPanel>();
}

void SailingAdventureChooseManagerPanel::Init() {
    m_panel = View<SailingAdventureChooseManagerPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    InitData();
    AddEvent();
}

void SailingAdventureChooseManagerPanel::AddEvent() {
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->CloseArea.Get()}) button->OnClick().Add({this, &SailingAdventureChooseManagerPanel::CloseBtnCB});
    m_panel->ConfirmBtn->OnClick().Add({this, &SailingAdventureChooseManagerPanel::OnClickConfirmBtn});
    Listen(Events::OnSailingAdventureChooseManager, {this, &SailingAdventureChooseManagerPanel::OnChoose});
    Listen(Events::OnUpdateUI, {this, [this] {
                                    if (!SailingEvent().EventCheck()) CloseBtnCB();  // the event has ended
                                }});
}

void SailingAdventureChooseManagerPanel::InitData() {
    std::vector<ManagerModel*> crew = SailingEvent().GetManagerList();
    maxChooseManagerCount = int(crew.size());
    for (ManagerModel* manager : SailingEvent().AvailableManagers()) models.push_back(std::make_shared<SailingAdventureManagerModel>(manager, std::ranges::count(crew, manager) > 0));
    std::ranges::sort(models, [](const auto& x, const auto& y) { return SailingAdventureManagerModel::Compare(*x, *y) < 0; });
    m_panel->NobodyTxt->SetActive(models.empty());
    if (models.empty()) Need<Text>(m_panel->ConfirmBtn->Object(), "Title")->SetText(Localized("ManagerPanel_Hire"));
    RefreshState();
    UpdateItem();
}

void SailingAdventureChooseManagerPanel::UpdateItem() {
    m_panel->ItemList->SetItemType<SailingAdventureChooseManagerNode>();
    m_panel->ItemList->SetData(models);
}

int SailingAdventureChooseManagerPanel::GetCanChooseManagerCount() const {
    return std::max(maxChooseManagerCount - int(std::ranges::count_if(models, [](const auto& model) { return model->IsSelect(); })), 0);
}

int SailingAdventureChooseManagerPanel::GetTotalEventPointReward() const {
    int points = 0;
    for (const auto& model : models) points += model->IsSelect() ? model->GetEventPointReward() : 0;
    return points;
}

void SailingAdventureChooseManagerPanel::RefreshState() {
    m_panel->ConfirmBtn->SetInteractable(models.empty() || std::ranges::any_of(models, [](const auto& model) { return model->IsSelect(); }));
    m_panel->DailogTxt->SetText(FillText(Localized("SailingAdventure_ChooseManager"), GetCanChooseManagerCount()));
    m_panel->RewardTxt->SetText(FillText(Localized("WharfPanel_min"), GetTotalEventPointReward()));
}

// Take the managers in the order of this list, so that the ship also shows the best ones first.
void SailingAdventureChooseManagerPanel::OnChoose() {
    std::vector<ManagerModel*> crew;
    for (const auto& model : models)
        if (model->IsSelect()) crew.push_back(model->GetManagerModel());
    SailingEvent().SetSailingManagers(crew);
    RefreshState();
}

void SailingAdventureChooseManagerPanel::OnClickConfirmBtn() {
    bool isNobodyThere = models.empty();
    CloseBtnCB();
    if (isNobodyThere) OpenShop("FreeChest", "SailingAdventureChooseManagerPanel");
}

void SailingAdventureChooseManagerPanel::CloseBtnCB() { Mgr::uiMgr()->Close<SailingAdventureChooseManagerPanel>(); }

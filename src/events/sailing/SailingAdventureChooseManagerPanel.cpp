#include "events/sailing/SailingAdventureChooseManagerPanel.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/OpenShop.h"

class SailingAdventureChooseManagerPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> ConfirmBtn, CloseBtn, CloseArea;
    Ref<Text> DailogTxt, RewardTxt;
    Ref<UGUIListAdapter> ItemList;
    Ref<GameObject> NobodyTxt;
    void Awake() override {
        Bind(CloseArea, "CloseArea");
        Bind(ConfirmBtn, "Root/ConfirmBtn");
        Bind(CloseBtn, "Root/CloseBtn");
        Bind(DailogTxt, "Root/Dailog/tipTxt");
        Bind(RewardTxt, "Root/Dailog/Reward/rewardTxt");
        Bind(ItemList, "Root/Reward/content");
        Bind(NobodyTxt, "Root/NobodyTxt");
    }
};
FIELDS_OF(SailingAdventureChooseManagerPanelCom, PanelView)
PANEL(SailingAdventureChooseManagerPanel)
PANEL_SAMPLE(SailingAdventureChooseManagerPanel)

static SailingAdventureModel& Sailing() { return SailingAdventureSystem::Inst().model; }

namespace {
class SailingAdventureChooseManagerNode : public BaseItemAdapter {
public:
    void Init(GameObject* cell) override {
        BaseItemAdapter::Init(cell);
        Need<Button>(cell)->OnClick().Add({this, [this] {
                                               if (auto* panel = Mgr::uiMgr()->Get<SailingAdventureChooseManagerPanel>(); panel && model) panel->Choose(*model);
                                               Refresh();
                                           }});
    }
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        model = param.Get<ManagerModel*>();
        Refresh();
    }

private:
    void Refresh() {
        auto* panel = Mgr::uiMgr()->Get<SailingAdventureChooseManagerPanel>();
        if (!model || !panel) return;
        std::string card = "ManagerAtlas/card_" + model->GetStarStr();
        Need<Image>(gameObject())->SetSprite(card + "_01");
        Need<Image>(gameObject(), "ManagerIcon")->SetSprite(card + "_02");
        Need<Image>(gameObject(), "ManagerIcon/Manager")->SetSprite(model->GetCard());
        Need<Text>(gameObject(), "AddInfoBg/ItemNum")->SetText(fmt::format("+{}", SailingAdventureModel::GetEventPointRewardByManager(*model)));
        Need<GameObject>(gameObject(), "Choose")->SetActive(panel->IsChosen(*model));
    }
    Ref<ManagerModel> model;
};
}  // namespace

void SailingAdventureChooseManagerPanel::AddPanel() {
    if (auto* panel = Mgr::uiMgr()->Add<SailingAdventureChooseManagerPanel>()) panel->m_panel->ItemList->SetData(panel->models);
}
void SailingAdventureChooseManagerPanel::ShowSample() {
    SailingAdventureSystem::ShowSample();
    AddPanel();
}

void SailingAdventureChooseManagerPanel::Init() {
    m_panel = View<SailingAdventureChooseManagerPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    for (ManagerModel* manager : Sailing().GetManagerList())
        if (manager) chosen_.push_back(manager);
    maxChooseManagerCount = Sailing().MaxManagerCount();
    models = DataStatic::player()->GetAllUnlockedManager();
    std::ranges::sort(models, std::greater(), [](const ManagerModel* manager) { return std::pair(SailingAdventureModel::GetEventPointRewardByManager(*manager), manager->GetId()); });
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->CloseArea.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<SailingAdventureChooseManagerPanel>(); }});
    m_panel->ConfirmBtn->OnClick().Add({this, &SailingAdventureChooseManagerPanel::OnClickConfirmBtn});
    m_panel->ItemList->SetItemType<SailingAdventureChooseManagerNode>();
    m_panel->NobodyTxt->SetActive(models.empty());
    if (models.empty()) Need<Text>(m_panel->ConfirmBtn->Object(), "Title")->SetText(Localized("ManagerPanel_Hire"));
    RefreshState();
}

bool SailingAdventureChooseManagerPanel::IsChosen(const ManagerModel& manager) const { return std::ranges::count(chosen_, &manager); }
int SailingAdventureChooseManagerPanel::GetCanChooseManagerCount() const { return std::max(maxChooseManagerCount - int(chosen_.size()), 0); }

void SailingAdventureChooseManagerPanel::Choose(ManagerModel& manager) {
    if (IsChosen(manager)) std::erase(chosen_, &manager);
    else if (GetCanChooseManagerCount() > 0) chosen_.push_back(&manager);
    RefreshState();
}

void SailingAdventureChooseManagerPanel::RefreshState() {
    int points = 0;
    for (const ManagerModel* manager : chosen_) points += SailingAdventureModel::GetEventPointRewardByManager(*manager);
    m_panel->DailogTxt->SetText(FillText(Localized("SailingAdventure_ChooseManager"), GetCanChooseManagerCount()));
    m_panel->RewardTxt->SetText(FillText(Localized("WharfPanel_min"), points));
}

// The best stand first on the ship, too.
void SailingAdventureChooseManagerPanel::OnClickConfirmBtn() {
    std::vector<ManagerModel*> crew;
    for (ManagerModel* manager : models)
        if (IsChosen(*manager)) crew.push_back(manager);
    if (SailingAdventureSystem::Inst().IsOpened()) Sailing().UpdateManagerList(crew);
    bool isNobodyThere = models.empty();
    Mgr::uiMgr()->Close<SailingAdventureChooseManagerPanel>();
    if (isNobodyThere) OpenShop("FreeChest", "SailingAdventureChooseManagerPanel");
}

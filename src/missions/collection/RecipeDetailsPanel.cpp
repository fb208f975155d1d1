#include "missions/collection/RecipeDetailsPanel.h"

#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "missions/collection/CollectionModel.h"

class RecipeDetailsPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> CloseBtn;
    Ref<Text> TitleTxt, DescTxt, LockTxt, MoneyTxt;
    Ref<GameObject> LockItem, PriceItem;
    Ref<Image> RecipeIcon, Ground;
    void Awake() override {
        Bind(CloseBtn, "Bg/CloseBtn");
        Bind(TitleTxt, "Bg/Title");
        Bind(DescTxt, "Bg/Desc");
        Bind(Ground, "Bg/Picture/Ground");
        Bind(RecipeIcon, "Bg/Picture/RecipeIcon");
        Bind(LockItem, "Bg/Bg2/LockItem");
        Bind(LockTxt, "Bg/Bg2/LockItem/LockTxt");
        Bind(PriceItem, "Bg/Bg2/PriceItem");
        Bind(MoneyTxt, "Bg/Bg2/PriceItem/Num");
    }
};
FIELDS_OF(RecipeDetailsPanelCom, PanelView)
PANEL(RecipeDetailsPanel)
PANEL_SAMPLE(RecipeDetailsPanel)

void RecipeDetailsPanel::AddRecipeDetailPanel(const Entry& entry) {
    if (auto* panel = Mgr::uiMgr()->Add<RecipeDetailsPanel>()) panel->InitView(entry);
}

void RecipeDetailsPanel::AddRecipeDetailPanel(const CollectionModel& model) {
    AddRecipeDetailPanel(Entry{.picture = model.Picture(),
                               .name = model.GetCurName(),
                               .desc = model.GetCurDes(),
                               .price = StringUtils::GetNumStr(model.GetPriceNum()),
                               .needs = model.IsKnown() ? "" : model.GetUnlockDesc(),
                               .isCollected = model.IsGetReward()});
}

void RecipeDetailsPanel::ShowSample() { AddRecipeDetailPanel(CollectionModel(SeafoodType::BostonLobster, 2)); }

void RecipeDetailsPanel::Init() {
    m_panel = View<RecipeDetailsPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecipeDetailsPanel>(); }});
}

void RecipeDetailsPanel::InitView(const Entry& entry) {
    m_panel->RecipeIcon->SetSprite(entry.picture);
    if (entry.isCollected) m_panel->Ground->SetSprite("ui/card_offer");
    m_panel->TitleTxt->SetText(entry.name);
    m_panel->DescTxt->SetText(entry.desc);
    m_panel->LockItem->SetActive(!entry.needs.empty());
    m_panel->LockTxt->SetText(entry.needs);
    m_panel->PriceItem->SetActive(entry.needs.empty() && !entry.price.empty());
    m_panel->MoneyTxt->SetText(entry.price);
}

// Shows a new product, whose crate then flies to the recipe book. Nothing in the game opens this panel.
#include "core/Kinds.h"
#include "framework/ui/Panel.h"

class RecipeUnlockPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> ConfirmBtn{this, "Center/ConfirmBtn"};
    Part<Image> RecipeIcon{this, "Center/RecipeIcon"};
};
FIELDS_OF(RecipeUnlockPanelCom, PanelView)

class RecipeUnlockPanel : public CFramework::UIObject {
public:
    static void OpenPanel(SeafoodType type, int index);  // index: number of the product, from 1
    static void ShowSample() { OpenPanel(SeafoodType::Salmon, 2); }
    void Init() override;
    void Close() override;

private:
    Ref<RecipeUnlockPanelCom> m_panel;
    SeafoodType seafoodType = SeafoodType::Salmon;
    int seafoodIndex = 1;
};
PANEL(RecipeUnlockPanel)
PANEL_SAMPLE(RecipeUnlockPanel)

void RecipeUnlockPanel::OpenPanel(SeafoodType type, int index) {
    auto* panel = Mgr::uiMgr()->Add<RecipeUnlockPanel>();
    if (!panel) return;
    panel->seafoodType = type;
    panel->seafoodIndex = index;
    panel->m_panel->RecipeIcon->SetSprite(fmt::format("SeafoodIcon/seafood_box_{}_{}", int(type), index));
}

void RecipeUnlockPanel::Init() {
    m_panel = View<RecipeUnlockPanelCom>();
    m_panel->ConfirmBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecipeUnlockPanel>(); }});
}

void RecipeUnlockPanel::Close() {
    EvtDispatcher::Trigger(Events::OnUnlockProductBubble, {int(seafoodType), seafoodIndex});
    UIObject::Close();
}

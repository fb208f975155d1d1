#include "missions/collection/RecipePanel.h"

#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/collection/RecipeItem.h"
#include "models/neighbours/IBadges.h"

class RecipePanelCom : public PanelView {
    LISTED
public:
    Ref<Button> CloseBtn;
    Ref<UGUIListAdapter> Content;
    void Awake() override {
        Bind(CloseBtn, "Root/CloseBtn");
        Bind(Content, "Root/ScrollView/Content");
    }
};
FIELDS_OF(RecipePanelCom, PanelView)
PANEL(RecipePanel)

void RecipePanel::Init() {
    m_panel = View<RecipePanelCom>();
    m_panel->Content->SetItemType<RecipeItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecipePanel>(); }});
    RefreshView();
}

void RecipePanel::Close() {
    Ask<IBadges>().InspectCollection();
    UIObject::Close();
}

void RecipePanel::RefreshView() { m_panel->Content->SetData(CollectionModel::Pages()); }

void RecipePanel::ChangeSeafoodType(SeafoodType type) {
    RefreshView();
    std::vector<SeafoodType> pages = CollectionModel::Pages();
    auto page = std::find(pages.begin(), pages.end(), type);
    if (page != pages.end()) m_panel->Content->MoveIndex(int(page - pages.begin()), true, true);
}

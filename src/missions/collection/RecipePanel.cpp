#include "missions/collection/RecipePanel.h"

#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/collection/ChristmasCollectionModel.h"
#include "missions/collection/CollectionModel.h"
#include "missions/collection/RecipeItem.h"
#include "models/interfaces/IBadges.h"

class RecipePanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<UGUIListAdapter> Content{this, "Root/ScrollView/Content"};
};
FIELDS_OF(RecipePanelCom, PanelView)
PANEL(RecipePanel)

void RecipePanel::Init() {
    m_panel = View<RecipePanelCom>();
    m_panel->Content->SetItemType<RecipeItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecipePanel>(); }});
    RefreshView();
    ShowNewProduct();
}

void RecipePanel::Close() {
    Service<IBadges>().InspectCollection();
    UIObject::Close();
}

template <class Model>
static std::vector<RecipePage> Pages() {
    std::vector<RecipePage> pages;
    for (auto seafood : Model::Pages()) {
        RecipePage& page = pages.emplace_back(Model(seafood, 0).GetCurName());
        for (int level = 1; level <= Model::Levels; ++level) page.products.push_back(std::make_shared<Model>(seafood, level));
    }
    return pages;
}

static std::vector<RecipePage> PagesOfWorld() { return AppStatic().GameType == GameType::Christmas ? Pages<ChristmasCollectionModel>() : Pages<CollectionModel>(); }

void RecipePanel::RefreshView() { m_panel->Content->SetData(PagesOfWorld()); }

// Scrolls to the first page with gems to collect, because the badge that led here is about them.
void RecipePanel::ShowNewProduct() {
    auto isNew = [](const RecipePage& page) { return std::ranges::any_of(page.products, [](const auto& product) { return product->CanCollect(); }); };
    std::vector<RecipePage> pages = PagesOfWorld();
    auto page = std::ranges::find_if(pages, isNew);
    if (page == pages.end()) return;
    Layout::Rebuild(*m_panel->Content->Object());
    m_panel->Content->Object()->GetInParent<ScrollView>()->ScrollTo(*m_panel->Content->GetItem(int(page - pages.begin()))->gameObject());
}

void RecipePanel::ChangeSeafoodType(SeafoodType type) {
    RefreshView();
    std::vector<SeafoodType> pages = CollectionModel::Pages();
    auto page = std::find(pages.begin(), pages.end(), type);
    if (page != pages.end()) m_panel->Content->MoveIndex(int(page - pages.begin()), true, true);
}

#include "missions/collection/RecipeItem.h"

#include "core/components/UIShader.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "models/Texts.h"

FIELDS_OF(RecipeItemNodeCom, PanelView)

void RecipeItemNodeCom::Awake() {
    PanelView::Awake();
    DetailsBtn->OnClick().Add({this, &RecipeItemNodeCom::OnClickDetails});
    CollectBtn->OnClick().Add({this, &RecipeItemNodeCom::OnClickCollect});
    CollectBtn->OnDisabledTap().Add({this, &RecipeItemNodeCom::OnClickDetails});
}

void RecipeItemNodeCom::Init(std::shared_ptr<Recipe> recipe) {
    recipe_ = std::move(recipe);
    Show({recipe_->Picture(), recipe_->GetGem(), recipe_->IsUnlock(), recipe_->IsGetReward(), recipe_->Exists()});
}

void RecipeItemNodeCom::Show(const Look& look) {
    RecipeIcon->SetSprite(look.picture);
    RecipeDisBg->SetSprite(look.isOpen ? "ui/tile" : "ui/card_locked");
    RecipeActiveBg->SetActive(look.isCollected && look.exists);
    CollectBtn->Object()->SetActive(!look.isCollected && look.exists);
    CollectBtn->SetInteractable(look.isOpen);
    BtnTitle->SetText(fmt::format("{} +{}", Localized("Common_Claim"), look.gems));
    if (look.isOpen) UIShader::Recovery(GemIcon.Get());
    else UIShader::SetUIGray(GemIcon.Get(), 0.7f);
    // Without the button, the icon uses the whole node.
    bool isLarge = !CollectBtn->Object()->ActiveSelf();
    RecipeIcon->Object()->SetLocalScale(Vector3(isLarge && look.exists ? 1.27f : 1));
    RecipeIcon->Object()->Rect()->SetAnchoredPosition({0, isLarge ? 0.0f : 34.0f});
}

void RecipeItemNodeCom::OnClickDetails() {
    if (recipe_ && recipe_->Exists()) RecipeDetailsPanel::AddRecipeDetailPanel(*recipe_);
}

void RecipeItemNodeCom::OnClickCollect() {
    if (recipe_ && recipe_->Collect()) Init(recipe_);
}

// ---------------------------------------------------------------- the page
std::vector<RecipeItemNodeCom*> RecipeItem::NodeComs() const { return Need<GameObject>(gameObject(), "IconItem")->GetAllInChildren<RecipeItemNodeCom>(true); }

void RecipeItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    auto page = param.Get<RecipePage>();
    Need<Text>(gameObject(), "Title")->SetText(page.title);
    std::vector<RecipeItemNodeCom*> nodes = NodeComs();
    for (size_t i = 0; i < nodes.size(); ++i) {
        nodes[i]->Object()->SetActive(i < page.products.size());
        if (i < page.products.size()) nodes[i]->Init(page.products[i]);
    }
}

#include "missions/collection/RecipeItem.h"

#include "core/components/UIShader.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/Unicode.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "models/Texts.h"

FIELDS_OF(RecipeItemNodeCom, PanelView)

void RecipeItemNodeCom::Awake() {
    Bind(RecipeDisBg, "RecipeDisBg");
    Bind(RecipeActiveBg, "RecipeActiveBg");
    Bind(RecipeIcon, "RecipeIcon");
    Bind(DetailsBtn, "DetailsBtn");
    Bind(CollectBtn, "CollectBtn");
    Bind(GemIcon, "CollectBtn/GemIcon");
    Bind(BtnTitle, "CollectBtn/BtnTitle");
    DetailsBtn->OnClick().Add({this, &RecipeItemNodeCom::OnClickDetails});
    CollectBtn->OnClick().Add({this, &RecipeItemNodeCom::OnClickCollect});
    CollectBtn->OnDisabledTap().Add({this, &RecipeItemNodeCom::OnClickDetails});
}

void RecipeItemNodeCom::Init(CollectionModel model) {
    model_ = model;
    bool isOpen = model.IsUnlock(), isCollected = model.IsGetReward(), exists = model.Exists();
    RecipeIcon->SetSprite(model.Picture());
    RecipeDisBg->SetSprite(isOpen ? "ui/tile" : "ui/card_locked");
    RecipeActiveBg->SetActive(isCollected && exists);
    CollectBtn->Object()->SetActive(!isCollected && exists);
    CollectBtn->SetInteractable(isOpen);
    BtnTitle->SetText(fmt::format("{} +{}", Localized("Common_Claim"), model.GetGem()));
    isOpen ? UIShader::Recovery(GemIcon.Get()) : UIShader::SetUIGray(GemIcon.Get(), 0.7f);
    // Without a button below it the picture has the whole node.
    bool isLarge = !CollectBtn->Object()->ActiveSelf();
    RecipeIcon->Object()->SetLocalScale(Vector3(isLarge && exists ? 1.27f : 1));
    RecipeIcon->Object()->Rect()->SetAnchoredPosition({0, isLarge ? 0.0f : 34.0f});
}

void RecipeItemNodeCom::OnClickDetails() {
    if (model_ && model_->Exists()) RecipeDetailsPanel::AddRecipeDetailPanel(*model_);
}

void RecipeItemNodeCom::OnClickCollect() {
    if (model_ && model_->Collect()) Init(*model_);
}

// ---------------------------------------------------------------- the page
std::vector<RecipeItemNodeCom*> RecipeItem::NodeComs() const { return Need<GameObject>(gameObject(), "IconItem")->GetAllInChildren<RecipeItemNodeCom>(true); }

void RecipeItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    auto seafood = param.Get<SeafoodType>();
    Need<Text>(gameObject(), "Title")->SetText(Unicode::ToUpper(Localized(std::string(EnumName(seafood)))));
    int level = 0;
    for (RecipeItemNodeCom* node : NodeComs()) node->Init(CollectionModel(seafood, ++level));
}

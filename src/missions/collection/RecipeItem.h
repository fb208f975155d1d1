#pragma once
// A page of the recipe book, with a node for each product.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "missions/collection/Recipe.h"

class RecipeItemNodeCom : public PanelView {
    LISTED
public:
    Ref<GameObject> RecipeActiveBg;
    Ref<Image> RecipeDisBg, RecipeIcon, GemIcon;
    Ref<Button> DetailsBtn, CollectBtn;
    Ref<Text> BtnTitle;
    void Awake() override;
    void Init(std::shared_ptr<Recipe> recipe);

private:
    void OnClickDetails();
    void OnClickCollect();
    std::shared_ptr<Recipe> recipe_;
};

class RecipeItem : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // a RecipePage
    std::vector<RecipeItemNodeCom*> NodeComs() const;
};

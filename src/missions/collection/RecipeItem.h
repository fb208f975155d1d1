#pragma once
// A page of the recipe book, with a node for each product. The fish book of net fishing uses the node, too.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "missions/collection/Recipe.h"

class RecipeItemNodeCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> RecipeActiveBg{this, "RecipeActiveBg"};
    Part<Image> RecipeDisBg{this, "RecipeDisBg"};
    Part<Image> RecipeIcon{this, "RecipeIcon"};
    Part<Image> GemIcon{this, "CollectBtn/GemIcon"};
    Part<Button> DetailsBtn{this, "DetailsBtn"};
    Part<Button> CollectBtn{this, "CollectBtn"};
    Part<Text> BtnTitle{this, "CollectBtn/BtnTitle"};
    struct Look {
        std::string picture;
        int gems = 0;  // reward for collecting the item
        bool isOpen = false, isCollected = false, exists = true;
    };
    void Awake() override;
    void Init(std::shared_ptr<Recipe> recipe);
    void Show(const Look& look);  // shows something that isn't a Recipe; the caller must listen to the buttons

private:
    void OnClickDetails();
    void OnClickCollect();
    std::shared_ptr<Recipe> recipe_;
};

class RecipeItem : public BaseItemAdapter {
public:
    void UpdateView(int index, const ItemValue& param) override;  // param: a RecipePage
    std::vector<RecipeItemNodeCom*> NodeComs() const;
};

#pragma once
// The recipe book: a page for each seafood, with its products. The player collects gems for each new product, once.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class RecipePanelCom;

class RecipePanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;
    void ChangeSeafoodType(SeafoodType type);  // scrolls to the seafood's page

private:
    void RefreshView();
    void ShowNewProduct();
    Ref<RecipePanelCom> m_panel;
};

#pragma once
// The recipe book: a page for each seafood, with the products that its machines make. A new product brings gems once.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class RecipePanelCom;

class RecipePanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;
    void ChangeSeafoodType(SeafoodType type);  // opens the book at its page

private:
    void RefreshView();
    void ShowNewProduct();
    Ref<RecipePanelCom> m_panel;
};

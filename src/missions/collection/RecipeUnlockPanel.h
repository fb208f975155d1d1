#pragma once
// Shows a new product, whose crate then flies into the recipe book.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class RecipeUnlockPanelCom;

class RecipeUnlockPanel : public CFramework::UIObject {
public:
    static void OpenPanel(SeafoodType type, int index);  // index: the product's level
    static void ShowSample() { OpenPanel(SeafoodType::Salmon, 2); }
    void Init() override;
    void Close() override;

private:
    Ref<RecipeUnlockPanelCom> m_panel;
    SeafoodType seafoodType = SeafoodType::Salmon;
    int seafoodIndex = 1;
};

#pragma once
// One thing of a collection, large: what it is, and its price or what it still needs. Every collection shows its own here.
#include <string>

#include "framework/ui/UIObject.h"

class CollectionModel;
class RecipeDetailsPanelCom;

class RecipeDetailsPanel : public CFramework::UIObject {
public:
    struct Entry {
        std::string picture, name, desc;
        std::string price;  // in coins; none for what isn't sold
        std::string needs;  // none when it is there
        bool isCollected = false;
    };
    static void AddRecipeDetailPanel(const Entry& entry);
    static void AddRecipeDetailPanel(const CollectionModel& model);
    static void ShowSample();
    void Init() override;

private:
    void InitView(const Entry& entry);
    Ref<RecipeDetailsPanelCom> m_panel;
};

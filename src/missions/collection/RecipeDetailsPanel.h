#pragma once
// Shows one item of a collection: its picture, its description, and its price or what the player must do to get it.
#include <string>

#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class Recipe;
class RecipeDetailsPanelCom;

class RecipeDetailsPanel : public CFramework::UIObject {
public:
    struct Entry {
        std::string picture, name, desc;
        std::string price;       // in coins; empty: no price is shown
        std::string needs;       // what the player must do to get it; may be empty
        std::string background;  // sprite of a larger background; empty: the usual background
        bool isCollected = false;
        bool isAtDiceBoard = false;  // shows a button to the dice board, where animals are won
    };
    static void AddRecipeDetailPanel(const Entry& entry);
    static void AddRecipeDetailPanel(const Recipe& recipe);
    static void AddRecipeDetailPanel(AquariumBiologicalTypes animal, bool isUnlock);
    static void AddRecipeDetailPanel(const std::string& netFishName, bool isUnlock);
    static std::string FishPicture(const std::string& netFishName, bool isKnown);
    static void ShowSample();
    void Init() override;

private:
    void InitView(const Entry& entry);
    void Widen(const std::string& background);
    Ref<RecipeDetailsPanelCom> m_panel;
};

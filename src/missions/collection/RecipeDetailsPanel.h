#pragma once
// Shows the details of one item of any collection: picture, description, and its price or what it still needs.
#include <string>

#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class Recipe;
class RecipeDetailsPanelCom;

class RecipeDetailsPanel : public CFramework::UIObject {
public:
    struct Entry {
        std::string picture, name, desc;
        std::string price;   // in coins; empty if it isn't sold
        std::string needs;   // what the player must do to get it; may be empty
        std::string ground;  // sprite of a wider background with a frame; may be empty
        bool isCollected = false;
        bool isAtDiceBoard = false;  // an animal of the aquarium: a button opens the dice board, where it can be won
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
    void Widen(const std::string& ground);
    Ref<RecipeDetailsPanelCom> m_panel;
};

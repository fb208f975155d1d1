#pragma once
// One thing of a collection, large: what it is, and its price or what it still needs. Every collection shows its own here.
#include <string>

#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class Recipe;
class RecipeDetailsPanelCom;

class RecipeDetailsPanel : public CFramework::UIObject {
public:
    struct Entry {
        std::string picture, name, desc;
        std::string price;  // in coins; none for what isn't sold
        std::string needs;   // none when it is there
        std::string ground;  // a large one of its own, with a frame
        bool isCollected = false;
        bool isAtDiceBoard = false;  // where the aquarium's animals are won: a button leads there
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

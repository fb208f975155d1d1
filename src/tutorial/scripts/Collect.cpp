// Tutorial of the first new product, which appears in the recipe book and brings gems.
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Harbour.h"

using namespace TutorialWords;

namespace {
void WakeRecipes() { WakeButton("Recipes"); }

const TutorialTargets collectTargets{
    {"Recipes", "MainPanel", "Bottom/AchieveBtn"},
    {"FirstRecipesGems", "RecipePanel", "Root/ScrollView/Content/Row1/IconItem/Item/CollectBtn"},
    {"FirstRecipe", "RecipePanel", "Root/ScrollView/Content/Row1/IconItem/Item/DetailsBtn"},
    {"LeaveRecipe", "RecipeDetailsPanel", "Bg/CloseBtn"},
};
}  // namespace

static const Tutorial collect{{
    .type = TutorialType::Collect,
    .flag = &TutorialInfo::hasFinishCollectTutorial,
    .steps = {
        Rest(0.2f).CountsAsFinished(),
        Say("TutorialCollect1"),
        Rest(0.1f),
        Tap("NewProduct"),
        Do(0.1f, &WakeRecipes),
        Rest(0.1f),
        Say("TutorialCollect2"),
        Rest(0.1f),
        Tap("Recipes"),
        Rest(0.1f),
        Say("TutorialCollect3"),
        Rest(0.1f),
        Tap("FirstRecipesGems"),
        Rest(0.1f),
        Tap("FirstRecipe"),
        Rest(0.1f),
        Say("TutorialCollect4"),
        Rest(0.1f),
        Tap("LeaveRecipe"),
        Rest(0.1f),
        Say("TutorialCollect5"),
    },
}};

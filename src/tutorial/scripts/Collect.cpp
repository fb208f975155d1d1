// Tutorial of the first new product, which appears in the recipe book and brings gems.
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Harbour.h"

using namespace TutorialWords;

namespace {
void EnableRecipes() { EnableButton("Recipes"); }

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
        Wait(0.2f).CountsAsFinished(),
        Say("TutorialCollect1"),
        Wait(0.1f),
        Tap("NewProduct"),
        Do(0.1f, &EnableRecipes),
        Wait(0.1f),
        Say("TutorialCollect2"),
        Wait(0.1f),
        Tap("Recipes"),
        Wait(0.1f),
        Say("TutorialCollect3"),
        Wait(0.1f),
        Tap("FirstRecipesGems"),
        Wait(0.1f),
        Tap("FirstRecipe"),
        Wait(0.1f),
        Say("TutorialCollect4"),
        Wait(0.1f),
        Tap("LeaveRecipe"),
        Wait(0.1f),
        Say("TutorialCollect5"),
    },
}};

// The chapter map: shown once the first chapter has all its stars, and again on the first way into the next chapter.
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/CloudPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/hud/MainPanel.h"

using namespace TutorialWords;

// The new chapter's pack, which the clouds leave to this tutorial.
static void OfferPack() {
    if (Mgr::uiMgr()->Get<MainPanel>()) CloudPanel::OfferPackOf(DataStatic::player()->GetCurrentChapterUseIndex());
}

static const TutorialTargets mapTargets{
    {"Map", "MainPanel", "Center/ActivityListLygp/MapBtn"},
    {"ClaimChapter", "CloudPanel", "Root/Chapter/ClaimBtn"},
};

static const Tutorial openMap{{
    .type = TutorialType::OpenMap,
    .flag = &TutorialInfo::hasFinishOpenMapTutorial,
    .order = 6,
    .isDue = [] { return Chapter() == 0 && DataStatic::player()->GetCurrentNormalChapter()->IsStarMax(); },
    .isLate = &IsPastFirstChapter,
    .steps = {
        Say("TutorialOpenMap1"),
        Rest(0.1f),
        Tap("Map"),
        Rest(0.5f),
        Say("TutorialOpenMap2").TextAbove(),  // she speaks of the button below
    },
}};

// Begins before the clouds close, and goes on when they open over the new harbour.
static const Tutorial map{{
    .type = TutorialType::Map,
    .flag = &TutorialInfo::hasFinishMapTutorial,
    .isLate = &IsPastFirstChapter,
    .steps = {
        Rest(0.1f),
        Await(Events::OnTutorialMapInter),
        Tap("ClaimChapter"),
        Rest(3.1f),
        Await(Events::None).Until(&HasOpenedChests).Free(),  // what he had earned in the old harbour lies over the new one
        Say("TutorialMap1"),
        Say("TutorialMap2"),
    },
    .onFinish = &OfferPack,
}};

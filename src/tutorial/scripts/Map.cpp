// Two tutorials of the chapter map: one when the first chapter has all its stars, and one during the first change of chapter.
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

// Offers the new chapter's pack: CloudPanel leaves that to this tutorial.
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
    .isAlreadyKnown = &IsPastFirstChapter,
    .steps = {
        Say("TutorialOpenMap1"),
        Wait(0.1f),
        Tap("Map"),
        Wait(0.5f),
        Say("TutorialOpenMap2").TextAbove(),  // the guide talks about the button below
    },
}};

// Starts before the clouds close, and continues when they show the button that opens the new harbour.
static const Tutorial map{{
    .type = TutorialType::Map,
    .flag = &TutorialInfo::hasFinishMapTutorial,
    .isAlreadyKnown = &IsPastFirstChapter,
    .steps = {
        Wait(0.1f),
        Await(Events::OnTutorialMapInter),
        Tap("ClaimChapter"),
        Wait(3.1f),
        Await(Events::None).Until(&AreChestsClosed).Free(),  // first, the player opens the chests that they get in the new harbour
        Say("TutorialMap1"),
        Say("TutorialMap2"),
    },
    .onFinish = &OfferPack,
}};

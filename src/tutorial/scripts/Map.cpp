// The chapter map: shown once the first chapter has all its stars, and again on the first way into the next chapter.
#include "framework/Mgr.h"
#include "data/records/PlayerRecordInfo.h"
#include "framework/ui/CloudPanel.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/TutorialMgr.h"
#include "ui/hud/MainPanel.h"

using namespace TutorialWords;

// The new chapter's pack, which the clouds leave to this lesson.
static void OfferPack() {
    auto offer = ChapterRules::Get().AddChapterGiftPanel;
    if (offer && Mgr::uiMgr()->Get<MainPanel>()) offer(DataStatic::player()->GetCurrentChapterUseIndex());
}

const TutorialScript TutorialScripts::openMap{
    TutorialType::OpenMap,
    &TutorialInfo::hasFinishOpenMapTutorial,
    {
        Say("TutorialOpenMap1"),
        Rest(0.1f),
        Tap("Map"),
        Rest(0.1f),
        Rest(0.4f),
        Say("TutorialOpenMap2"),
    },
};

// Begins before the clouds close, and goes on when they open over the new harbour.
const TutorialScript TutorialScripts::map{
    TutorialType::Map,
    &TutorialInfo::hasFinishMapTutorial,
    {
        Rest(0.1f),
        Await(Events::OnTutorialMapInter),
        Tap("ClaimChapter"),
        Rest(0.1f),
        Rest(3),
        Say("TutorialMap1"),
        Say("TutorialMap2"),
    },
    &OfferPack,
};

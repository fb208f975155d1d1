#include "missions/NextChapter.h"

#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/CloudPanel.h"
#include "missions/MissionManager.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IMissions.h"
#include "models/interfaces/ITutorials.h"
#include "ui/management/NotificationHint.h"

std::string NextChapter::IncomeFactorText(const ChapterModel& chapter) { return chapter.GetIncomePlus() < 1 ? "" : fmt::format("×{:g}%", chapter.GetIncomePlus() * 100); }

std::string NextChapter::Hint() { return Localized(DataStatic::player()->GetNextNormalChapter() ? "TaskPanel_AllStars" : "TaskPanel_LastStars"); }

// Pays what the order desk owes, and claims finished missions. The player gets the missions' rewards when the new chapter is open, but
// coins are added to the old chapter, because each chapter has its own.
static void PayBeforeNextChapter() {
    OrderManager::Ins().PayBeforeLeaving();  // must come first, because it may finish a mission
    int chapter = DataStatic::player()->GetCurrentNormalChapter()->GetId();
    for (MissionModel* mission : MissionManager::Inst().GetTopTreeMissions()) {
        if (!mission->IsFinish()) continue;
        mission->SetGet();
        OwedRewards::Add(mission->Prop(), true, chapter);
    }
}

bool NextChapter::CanEnter() {
    PlayerModel& player = *DataStatic::player();
    ChapterModel* next = player.GetNextNormalChapter();
    return next && player.GetCurrentNormalChapter()->IsStarMax() && player.HasEnoughRes(next->GetUnlockCost());
}

bool NextChapter::Enter() {
    PlayerModel& player = *DataStatic::player();
    ChapterModel* next = player.GetNextNormalChapter();
    if (!next) return false;
    if (Service<ITutorials>().StartMap()) NotificationHint::Await(NotificationHint::Guide::Map);
    PayBeforeNextChapter();
    Service<IAnalytics>().EventWith(FillText(Const::CH_PASS, player.GetCurrentChapterUseIndex()), std::to_string(DataStatic::playerRecord()->GetGameTimeStage()));
    player.ChangeChapter();
    next->UnlockChapter();
    Service<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Map, next->GetChapterOrder());
    // These rewards are paid when the new chapter has loaded. CloudPanel shows the first one.
    for (const PropInfo& reward : next->GetUnlockReward()) OwedRewards::Add(reward, false, next->GetId());
    next->SetGetReward(true);
    DataStatic::SaveAllData();
    if (auto* clouds = Mgr::uiMgr()->Add<CloudPanel>())
        clouds->PlaySceneChangeAnim(Localized(next->GetDisplayName()), next->GetChapterIcon(true), IncomeFactorText(*next));
    return true;
}

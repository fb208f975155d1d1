#include "app/GameRules.h"

#include "app/PanelOpener.h"
#include "app/badges/RedPointManager.h"
#include "app/boot/Managers.h"
#include "app/boot/S1.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/text/LocalizationManager.h"
#include "framework/ui/CloudPanel.h"
#include "framework/ui/PanelRules.h"
#include "models/DataStatic.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

static ChapterModel& Chapter() { return *DataStatic::player()->GetCurrentNormalChapter(); }

void SetGameRules() {
    SetManagers();
    Answer<IBadges>(&RedPointManager::Inst());
    Answer<IPanels>(&Context::Of<PanelOpener>());

    auto& panels = CFramework::PanelRules::Get();
    panels.mainPanels = {"MainPanel", "TownMainPanel", "AquariumMainPanel", "ChristmasMainPanel", "LegoLandMainPanel", "NetFishMainPanel"};
    panels.topBars = {"TopPanel", "TownTopPanel", "AquariumTopPanel", "ChristmasTopPanel", "LegoLandTopPanel", "NetFishTopPanel"};

    auto& worlds = CFramework::WorldRules::Get();
    auto setUpChapter = [] {
        if (auto* chapter = Scenes::FindFirst<S1>()) chapter->InitChapter();
    };
    worlds.worlds = {{GameType::Normal, [] { return Chapter().GetSceneName(); }, setUpChapter, {}}};
    worlds.RestartOfflineTime = &OfflineTimeCounter::Init;

    auto& chapters = ChapterRules::Get();
    chapters.GetCurrentChapterUseIndex = [] { return DataStatic::player()->GetCurrentChapterUseIndex(); };
    chapters.GetDisplayName = [] { return Localized(Chapter().GetDisplayName()); };
    chapters.GetUnlockReward = [] {
        std::vector<PropInfo> rewards = Chapter().GetUnlockReward();
        if (rewards.empty()) return ChapterRules::Reward();
        PropInfo& first = rewards[0];
        return ChapterRules::Reward{first.GetIconUrl(), ePropId(first.PropId), first.GetBigPropNum()};
    };
}

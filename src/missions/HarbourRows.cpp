// The harbour's rows in the debug panel.
#include "debug/DebugRow.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "missions/MissionManager.h"
#include "missions/NextChapter.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static void Continue() {
    PlayerModel& player = *DataStatic::player();
    if (!player.GetNextNormalChapter()) return;
    for (RoomInfo& room : player.GetCurrentNormalChapter()->GetChapterInfo().rooms)
        for (WharfInfo& wharf : room.WharfInfos) wharf.IsUnlock = true;
    NextChapter::Enter();
}

// Adds a jewel of the highest kind that the player has reached, but not of the very last kind.
static void AddGem() {
    constexpr int Highest = 13;
    int type = int(MergeGemSystem::Inst().MaxGemType());
    bool successful = false;
    MergeGemSystem::Inst().AddGem(successful, GemType(type > Highest ? type - 1 : type), 0);
}

static const DebugRow rows[] = {
    {GameType::Normal, "Add TaskExp", "Add", [] { MissionManager::Inst().FakeAddStarExp(); }},
    {GameType::Normal, "Next Chapter", "Change", &Continue},
    {GameType::Normal, "AddGemBoxLevel", "Change", &AddGem},
    {GameType::Normal, "Enter LegoLand", "Enter", [] { DataStatic::player()->ChangeChapter(GameType::LegoLand, -1); }},
};

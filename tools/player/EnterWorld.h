#pragma once
// Into another world with one word, on the way that its button in the harbour takes. The robot, tests and measurements use it.
#include "engine/Engine.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// True once he stands there and its screen is open; false when the way led elsewhere.
inline bool EnterWorld(GameType type, float patience = 30) {
    constexpr int First = 1;  // of the towns
    if (!DataStatic::player()) return false;  // the game has only just been started
    DataStatic::player()->ChangeChapter(type, type == GameType::Town ? First : -1);
    auto isThere = [&] {
        for (const auto& world : CFramework::WorldRules::Get().worlds) {
            if (world.type != type) continue;
            const CFramework::PanelClass* screen = CFramework::FindPanel(world.panels.empty() ? "MainPanel" : world.panels[0]);
            return !DataStatic::isSceneChange() && screen && Mgr::uiMgr()->Get(*screen);
        }
        return false;
    };
    for (float time = 0; time < patience && !isThere(); time += 0.1f) Engine::Run(0.1);
    Engine::Run(2);  // the clouds are gone
    return isThere() && AppStatic().GameType == type;
}

#pragma once
// Enters another world without its button in the harbour. The robot, tests and benchmarks use it.
#include <optional>

#include "engine/Engine.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// Runs the game until this world's main screen is open, or that of any world if `type` is empty. Returns false if that takes more than 30 seconds.
inline bool WaitForWorld(std::optional<GameType> type = {}) {
    constexpr float Patience = 30;
    auto isThere = [type] {
        return std::ranges::any_of(CFramework::WorldRules::Get().worlds, [type](const auto& world) {
            if (type && world.type != *type) return false;
            const CFramework::PanelClass* screen = CFramework::FindPanel(world.panels.empty() ? "MainPanel" : world.panels[0]);
            return !DataStatic::isSceneChange() && screen && Mgr::uiMgr() && Mgr::uiMgr()->Get(*screen);
        });
    };
    for (float time = 0; time < Patience && !isThere(); time += 0.1f) Engine::Run(0.1);
    return isThere();
}

// Returns false if the player doesn't arrive in this world.
inline bool EnterWorld(GameType type) {
    constexpr int First = 1;            // id of the first town
    if (!WaitForWorld()) return false;  // waits, because the game may have just started
    DataStatic::player()->ChangeChapter(type, type == GameType::Town ? First : -1);
    bool isThere = WaitForWorld(type);
    Engine::Run(2);  // until the postcard that covers the scene change is gone
    return isThere && AppStatic().GameType == type;
}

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
    DataStatic::player()->ChangeChapter(type, type == GameType::Town ? First : -1);
    auto isThere = [&] {
        for (const auto& world : CFramework::WorldRules::Get().worlds) {
            const CFramework::PanelClass* screen = world.type == type && !world.panels.empty() ? CFramework::FindPanel(world.panels[0]) : nullptr;
            if (screen && Mgr::uiMgr()->Get(*screen)) return !DataStatic::isSceneChange();
        }
        return false;
    };
    for (float time = 0; time < patience && !isThere(); time += 0.1f) Engine::Run(0.1);
    Engine::Run(2);  // the clouds are gone
    return isThere() && AppStatic().GameType == type;
}

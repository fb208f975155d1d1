#pragma once
// Into another world with one word, on the way that its button in the harbour takes. The robot, tests and measurements use it.
#include "engine/Engine.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// True once he stands there and its screen is open; false when the way led elsewhere. Right after the start it waits for the harbour first.
inline bool EnterWorld(GameType type, float patience = 30) {
    constexpr int First = 1;  // of the towns
    using World = CFramework::WorldRules::World;
    auto stands = [](const World& world) {
        const CFramework::PanelClass* screen = CFramework::FindPanel(world.panels.empty() ? "MainPanel" : world.panels[0]);
        return !DataStatic::isSceneChange() && Mgr::uiMgr() && screen && Mgr::uiMgr()->Get(*screen);
    };
    auto waitFor = [&](auto isWanted) {
        auto isThere = [&] { return std::ranges::any_of(CFramework::WorldRules::Get().worlds, [&](const World& world) { return isWanted(world) && stands(world); }); };
        for (float time = 0; time < patience && !isThere(); time += 0.1f) Engine::Run(0.1);
        return isThere();
    };
    if (!waitFor([](const World&) { return true; })) return false;
    DataStatic::player()->ChangeChapter(type, type == GameType::Town ? First : -1);
    bool isThere = waitFor([type](const World& world) { return world.type == type; });
    Engine::Run(2);  // the clouds are gone
    return isThere && AppStatic().GameType == type;
}

// Plays the game and checks that each used service has a feature. A missing feature isn't noticed otherwise, because the service then
// returns neutral values.
#include "../app/GameTest.h"
#include "../../tools/player/GrownChapter.h"
#include "engine/assets/Assets.h"
#include "models/interfaces/Service.h"

struct MissingServicesTest : GameTest {};

TEST_F(MissingServicesTest, EachUsedServiceHasAFeature) {
    Start();
    RunUntil([] { return InHarbour(); }, 30);
    while (DataStatic::player()->GetCurrentChapterUseIndex() < 3) DataStatic::player()->ChangeChapter();
    GrowChapter(30, true);
    for (const std::string& name : Assets::Names("UI")) {
        const CFramework::PanelClass* panel = CFramework::FindPanel(name);
        if (!panel || Mgr::uiMgr()->Get(*panel)) continue;
        game->OpenPanel(name);
        Engine::Run(0.5);
        if (CFramework::UIObject* open = Mgr::uiMgr()->Get(*panel)) Mgr::uiMgr()->Close(open, true, true);
    }
    Engine::Run(60);
    for (std::string_view name : MissingServices()) ADD_FAILURE() << name << " is used, but no feature is registered for it";
}

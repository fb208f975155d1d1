#include "../../../tools/player/EnterWorld.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/OrrinExtension.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/ShipCom.h"
#include "world/production/WharfCom.h"

// The hook must come down above the fish on the ship, and the net must open above the middle of the hopper.
TEST_F(GameTest, CranesReachShipAndHopper) {
    constexpr float InTheHold = 0.7f, InTheHopper = 0.3f;  // metres by which hook and net may miss; the ship rolls
    Start();
    RunUntil(InHarbour, 10);
    Tracked ear;
    auto look = [&](const char* where) {
        SCOPED_TRACE(where);
        WharfCom* wharf = nullptr;
        EvtDispatcher::AddListener(Events::OnShipStop, {&ear, [&](const EventArgs& args) {
                                                            for (auto* one : Scenes::FindAll<WharfCom>())
                                                                if (!wharf && one->IsUnlocked() && int(one->WharfId()) == args.Get<int>(0)) wharf = one;
                                                        }});
        RunUntil([&] { return wharf; }, 90);
        ASSERT_TRUE(wharf);
        Engine::Run(2.95f);
        Vector3 hold(0);
        int fish = 0;
        for (GameObject* part : wharf->GetShip()->Object()->Find("Look")->Children())
            if (part->Name().starts_with("Fish")) {
                hold += part->Position();
                ++fish;
            }
        ASSERT_GT(fish, 0);
        GameObject* hook = wharf->Crane()->Find("Rotor/Hook");
        ASSERT_TRUE(hook);
        EXPECT_LT(OrrinExtension::DistanceXZ(hook->Position(), hold / float(fish)), InTheHold);
        Engine::Run(4);
        EXPECT_LT(OrrinExtension::DistanceXZ(hook->Find("Net")->Position(), wharf->Object()->Find("FishEnter/Hopper")->Position()), InTheHopper);
    };
    look("the starter harbour");
    DataStatic::player()->ChangeChapter();
    Mgr::sceneMgr()->ChangeToScene();
    ASSERT_TRUE(WaitForWorld(GameType::Normal));
    look("a later harbour");
    ASSERT_TRUE(EnterWorld(GameType::Christmas));
    look("the Christmas village");
}

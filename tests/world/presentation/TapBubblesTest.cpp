#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/presentation/SpeechBubbles.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

// A crate that taps open counts down, and its bubble goes with the last one.
TEST_F(GameTest, TapsOnACrateAreCountedOverIt) {
    Start();
    RunUntil(InHarbour, 10);
    auto count = [] { return Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<FishTopBubble>().size(); };
    CasesCom* crate = Mgr::resourcesMgr()->GetPrefab(SeafoodType::Salmon, ProcessType::Processed, false);
    int needed = DataStatic::player()->GetFishClickTimes(SeafoodType::Salmon, ProcessType::Processed), each = DataStatic::player()->GetClickSubNumByManager();
    ASSERT_GT(each, 0);
    for (int clicks = 0; clicks + each < needed; clicks += each) {
        EvtDispatcher::Trigger(Events::OnClickRowFish, {crate});
        EXPECT_EQ(count(), 1u);
    }
    EvtDispatcher::Trigger(Events::OnClickRowFish, {crate});
    EXPECT_EQ(count(), 0u);
    EvtDispatcher::Trigger(Events::OnShowFinger, {Vector3(0, 0, 0)});
    Engine::Run(1.2);
    EXPECT_EQ(Log::Find("error: "), std::vector<std::string>());
}

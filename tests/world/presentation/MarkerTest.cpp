// The marker at the edge of the screen that leads to what can be built next.
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldCamera.h"
#include "engine/ui/Widget.h"
#include "models/BubbleInfo.h"
#include "world/presentation/CanUnlockTip.h"
#include "world/presentation/ClickObjCom.h"

TEST_F(GameTest, AMarkerLeadsToWhatIsOutOfSight) {
    settings.screen = {720, 1280};
    Start();
    RunUntil(InHarbour, 10);
    constexpr int Id = -9999;
    GameObject* thing = Templates::Parse("<Object has='ClickObjCom'/>", "Thing.xml")->Build();
    int taps = 0;
    thing->Get<ClickObjCom>()->SetAction({Process, [&taps] { ++taps; }});
    const GameObject& eye = *WorldCamera::Active()->Object();
    thing->SetPosition(Ray{eye.Position(), eye.Forward()}.OnLevel(0));
    BubbleInfo info;
    info.Id = Id;
    info.target = thing;
    auto markers = [] {
        auto all = Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<CanUnlockTip>();
        std::erase_if(all, [](CanUnlockTip* one) { return one->BubbleId() != Id; });
        return all;
    };
    for (int i = 0; i < 2; ++i) EvtDispatcher::Trigger(Events::OnAddUnlockTipBubble, {&info});
    Engine::Run(1);
    ASSERT_EQ(markers().size(), 1u);
    GameObject* icon = markers()[0]->Object()->Find("Icon");
    EXPECT_FALSE(icon->ActiveSelf());

    thing->SetPosition(thing->Position() + eye.Right() * 1.2f * WorldCamera::Active()->Size() * Device::ScreenSize().x / Device::ScreenSize().y);
    Engine::Run(0.1);
    EXPECT_TRUE(icon->ActiveSelf());
    Vector2 half = Canvas::ScreenUnits() * 0.5f, place = Vector2(icon->Position()) / Canvas::WorldPerUnit();
    EXPECT_GT(place.x, half.x / 2);
    EXPECT_LT(place.x, half.x - 44);  // all of it can be seen
    EXPECT_NEAR(icon->Find("ArrowPanel")->Right().x, 1, 0.01f);
    for (bool isMasked : {true, false}) {
        EvtDispatcher::Trigger(Events::OnCantTouchTopPanel, {isMasked});
        Engine::Run(0.1);
        EXPECT_EQ(icon->ActiveSelf(), !isMasked) << "no button where no finger reaches it";
    }
    icon->Get<Button>()->OnClick()();
    EXPECT_EQ(taps, 1);
    Engine::Run(2);
    EXPECT_FALSE(icon->ActiveSelf());  // the camera has gone there

    EvtDispatcher::Trigger(Events::OnTutorial);
    Engine::Step(0.1);
    EXPECT_TRUE(markers().empty());
    EvtDispatcher::Trigger(Events::OnAddUnlockTipBubble, {&info});
    EXPECT_EQ(markers().size(), 1u);
    EvtDispatcher::Trigger(Events::OnDestroyBubble, {Id});
    EXPECT_TRUE(markers().empty());
}

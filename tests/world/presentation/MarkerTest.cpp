// The marker at the edge of the screen, which leads to things outside the view.
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldCamera.h"
#include "engine/ui/Widget.h"
#include "models/BubbleInfo.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/presentation/CanUnlockTip.h"
#include "world/presentation/ClickObjCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

// Drives the markers in the running harbour and reads the result from the child "Icon", whose
// active state tells whether a marker is shown. The first test adds a marker by event for a target
// of its own, then moves the target in and out of view, masks the marker, taps it and removes it.
// The second lets a belt run out of energy and follows its marker until energy is added. After a
// target, the camera or the energy changes, the engine must run before the icon is checked.
TEST_F(GameTest, MarkerPointsToATargetOutOfView) {
    settings.screen = {720, 1280};
    Start();
    RunUntil(InHarbour, 10);
    constexpr int Id = -9999;
    GameObject* thing = Templates::Parse("<Object has='ClickObjCom'/>", "Thing.xml")->Build();
    int taps = 0;
    // The counter proves later that a tap on the marker runs the target's own action.
    thing->Get<ClickObjCom>()->SetAction({NoOwner, [&taps] { ++taps; }});
    const GameObject& eye = *WorldCamera::Active()->Object();
    CameraMovementController::inst()->Zoom().SetSize(12);  // if the whole harbour is visible, the camera can hardly move
    Engine::Run(0.1);
    // The point where the middle of the view meets the ground, so the target starts in view.
    thing->SetPosition(Ray{eye.Position(), eye.Forward()}.AtHeight(0));
    BubbleInfo info;
    info.Id = Id;
    info.target = thing;
    auto markers = [] {
        auto all = Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<CanUnlockTip>();
        // Keep only this test's marker, because the harbour can have others.
        std::erase_if(all, [](CanUnlockTip* one) { return one->BubbleId() != Id; });
        return all;
    };
    // The second event has the same Id and mustn't add a second marker. The event gets a pointer,
    // so `info` has to outlive the marker.
    for (int i = 0; i < 2; ++i) EvtDispatcher::Trigger(Events::OnAddUnlockTipBubble, {&info});
    Engine::Run(1);
    ASSERT_EQ(markers().size(), 1u);
    GameObject* icon = markers()[0]->Object()->Find("Icon");
    EXPECT_FALSE(icon->ActiveSelf());

    // Size() is half the height of the view, so Size() times width / height is half its width.
    // With size 12 on 720 x 1280 that is 6.75, and the target moves 8.1 to the right, just
    // outside.
    thing->SetPosition(thing->Position() + eye.Right() * 1.2f * WorldCamera::Active()->Size() * Device::ScreenSize().x / Device::ScreenSize().y);
    Engine::Run(0.1);
    EXPECT_TRUE(icon->ActiveSelf());
    // Canvas units from the middle of the screen. On a canvas 720 units wide, the marker must be
    // between 180 and 316.
    Vector2 half = Canvas::ScreenUnits() * 0.5f, place = Vector2(icon->Position()) / Canvas::WorldPerUnit();
    EXPECT_GT(place.x, half.x / 2);
    EXPECT_LT(place.x, half.x - 44);  // the whole marker is visible
    // The panel isn't turned when the arrow points to the right.
    EXPECT_NEAR(icon->Find("ArrowPanel")->Right().x, 1, 0.01f);
    for (bool isMasked : {true, false}) {
        EvtDispatcher::Trigger(Events::OnCantTouchTopPanel, {isMasked});
        Engine::Run(0.1);
        EXPECT_EQ(icon->ActiveSelf(), !isMasked) << "the marker is hidden while the HUD takes no touches";
    }
    // Cover the target with a button at the side of the screen.
    Vector3 outOfSight = thing->Position();
    const WorldCamera& camera = *WorldCamera::Active();
    Vector2 button = Mgr::uiMgr()->GetUIRoot()->Find("MainPanel/Center/RightMenuLygp/SetBtn")->Position();
    // The target is now within the screen but under the button, so it still needs a marker.
    thing->SetPosition(camera.ScreenToRay(Canvas::WorldToPixels(button)).AtHeight(0));
    Engine::Run(0.1);
    EXPECT_TRUE(icon->ActiveSelf());
    thing->SetPosition(camera.ScreenToRay(Canvas::WorldToPixels(button) - Vector2(0, 300)).AtHeight(0));
    Engine::Run(0.1);
    EXPECT_FALSE(icon->ActiveSelf()) << "a target that is visible near the edge needs no marker";
    // Back out of view, because the tap needs a visible marker.
    thing->SetPosition(outOfSight);
    Engine::Run(0.1);

    icon->Get<Button>()->OnClick()();
    EXPECT_EQ(taps, 1);
    Engine::Run(2);
    EXPECT_FALSE(icon->ActiveSelf());  // the camera now shows the target

    // The tutorial removes the marker, but a later event can add it again. Adding and destroying
    // are checked without running the engine in between, so both must work at once.
    EvtDispatcher::Trigger(Events::OnTutorial);
    Engine::Step(0.1);
    EXPECT_TRUE(markers().empty());
    EvtDispatcher::Trigger(Events::OnAddUnlockTipBubble, {&info});
    EXPECT_EQ(markers().size(), 1u);
    EvtDispatcher::Trigger(Events::OnDestroyBubble, {Id});
    EXPECT_TRUE(markers().empty());
}

// The player looks at the new wharf, whose belt serves no machine yet. Outside the view, the belt of the only machine that earns money has
// run out of energy. The language is Arabic, because the world must not be mirrored with the panels.
TEST_F(GameTest, MarkerPointsToABeltWithoutEnergy) {
    settings.screen = {720, 1280};
    settings.language = "ar";
    Start();
    RunUntil(InHarbour, 10);
    Engine::Run(1);  // wait while the camera moves to the best machine
    PlayerModel& player = *DataStatic::player();
    player.SetMoney(1000000, false);
    player.GetMachineById(1)->OnClickBuild();
    player.GetWharfById(2)->OnClickBuild();
    // Returns the icon of a visible marker, or null. With `isBelt` only the belt marker counts,
    // otherwise only the others.
    auto shown = [](bool isBelt) -> GameObject* {
        for (CanUnlockTip* marker : Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<CanUnlockTip>())
            if ((marker->BubbleId() == CanUnlockTip::Belt) == isBelt)
                if (GameObject* icon = marker->Object()->Find("Icon"); icon->ActiveSelf()) return icon;
        return nullptr;
    };
    CameraMovementController& camera = *CameraMovementController::inst();
    Vector3 belt = SplineInitCom::inst()->GetWharfComById(1)->GetButtonTransform()->Position();
    camera.Zoom().SetSize(12);
    // Far enough along z that the belt is out of view; the duration of 0 makes the camera jump.
    camera.FocusOnWorldPointAnimated(belt + Vector3(0, 0, 25), 0);
    Engine::Run(1);
    EXPECT_TRUE(shown(false)) << "a marker leads to the second machine, which can be built";
    EXPECT_FALSE(shown(true));

    BeltEnergeSystem& energy = BeltEnergeSystem::Inst();
    // Indices start at 0, so index 0 is the belt of wharf 1. The belt of wharf 2 is empty from the
    // start but serves no machine, so no marker may appear during the first 5 seconds. The other
    // belt runs out then, and its marker must be there after 9.
    energy.GetTimeCounter(WharfIndex(0))->SetCurrentTime(5);
    energy.GetTimeCounter(WharfIndex(1))->SetCurrentTime(0);
    Engine::Run(5);
    EXPECT_FALSE(shown(true));
    Engine::Run(4);
    ASSERT_TRUE(shown(true));
    EXPECT_FALSE(shown(false)) << "one at a time";
    energy.AddActiveTime(WharfIndex(1), 5);
    Engine::Run(1);
    ASSERT_TRUE(shown(true)) << "energy for another belt doesn't hide the marker";
    // A positive product means that the arrow is less than 90 degrees off the belt's direction. An
    // arrow mirrored with the Arabic panels would point to the wrong side.
    Vector2 way = shown(true)->Find("ArrowPanel/Arrow")->Position() - shown(true)->Position();
    EXPECT_GT(glm::dot(way, WorldCamera::Active()->WorldToUi(belt)), 0) << "the arrow points to the belt";

    shown(true)->Get<Button>()->OnClick()();
    Engine::Run(1);
    EXPECT_LT(glm::distance(camera.Ground(), belt), 10);
    EXPECT_FALSE(shown(true)) << "the marker is hidden while the belt is in view";
    // The belt is still empty, so its marker must return once the belt is out of view again.
    camera.FocusOnWorldPointAnimated(belt + Vector3(0, 0, 25), 0);
    Engine::Run(1);
    EXPECT_TRUE(shown(true));
    // Energy for this belt ends its marker, and the one for the second machine may show again.
    energy.AddActiveTime(WharfIndex(0), 5);
    Engine::Run(1);
    EXPECT_FALSE(shown(true));
    EXPECT_TRUE(shown(false));
}

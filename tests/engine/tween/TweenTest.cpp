#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/assets/Template.h"
#include "engine/tween/Hop.h"
#include "engine/tween/TweenPlayer.h"

struct TweenTest : testing::Test {
    Context context;
    GameObject* object = GameObject::Create("object");
    Tracked owner;
    std::string log;
    void Run(int frames) {
        while (frames-- > 0) Engine::Step(0.1);
    }
    Callback<void()> Mark(char c) {
        return {&owner, [this, c] { log += c; }};
    }
    float X() const { return object->LocalPosition().x; }
};

TEST_F(TweenTest, RunsAfterItsDelayAndCallsBack) {
    Tweens::LocalMove(object, {10, 0, 0}, 1).SetEase(Ease::Linear).SetDelay(0.2f).OnStart(Mark('s')).OnComplete(Mark('c'));
    Run(1);
    EXPECT_EQ(log, "");
    Run(1);
    EXPECT_EQ(X(), 0);
    Run(5);
    EXPECT_NEAR(X(), 5, 1e-3);
    Run(6);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(log, "sc");
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, KillCallsNothingAndCompleteSetsTheEndValue) {
    Tween killed = Tweens::LocalMove(object, {10, 0, 0}, 1).SetEase(Ease::Linear).OnComplete(Mark('k'));
    Run(5);
    killed.Kill();
    EXPECT_NEAR(X(), 5, 1e-3);
    EXPECT_FALSE(killed.IsActive());
    Tweens::LocalMove(object, {20, 0, 0}, 1).SetLoops(2, Loop::Yoyo).OnComplete(Mark('c'));
    Tweens::CompleteAll(object);
    EXPECT_NEAR(X(), 5, 1e-3);  // moves there and back
    EXPECT_EQ(log, "c");
    Tweens::LocalMove(object, {20, 0, 0}, 0).OnComplete(Mark('0'));
    Run(1);
    EXPECT_EQ(X(), 20);
    EXPECT_EQ(log, "c0");
}

TEST_F(TweenTest, SupportsLoopsDirectionsAndTimeScale) {
    Tweens::LocalMove(object, {1, 0, 0}, 1).SetEase(Ease::Linear).SetLoops(3, Loop::Incremental);
    Run(31);
    EXPECT_NEAR(X(), 3, 1e-3);
    Tween back = Tweens::LocalMove(object, {13, 0, 0}, 1).SetEase(Ease::Linear);
    Run(5);
    back.PlayBackwards();
    Run(20);
    EXPECT_NEAR(X(), 3, 1e-3);
    back.Kill();
    Clock::SetTimeScale(0);
    Tweens::LocalMove(object, {0, 0, 0}, 1);
    Tweens::Scale(object, 2, 1).SetUnscaled();
    Run(11);
    EXPECT_NEAR(X(), 3, 1e-3);
    EXPECT_EQ(object->LocalScale().x, 2);
    Clock::SetTimeScale(1);
    Tweens::KillAll(object);
    Tweens::LocalMove(object, {0, 0, 0}, 1).SetFrom().SetEase(Ease::Linear);
    EXPECT_NEAR(X(), 0, 1e-3);  // SetFrom() sets the start value immediately
    Run(11);
    EXPECT_NEAR(X(), 3, 1e-3);
}

// The path's first point is the object's own position, and the second path is very short.
TEST_F(TweenTest, CurvedPathsNeverLeadBackwards) {
    for (float length : {10.0f, 0.4f}) {
        object->SetPosition({0, 0, 0});
        object->SetAngles({0, 0, 0});
        Tweens::Path(object, {{0, 0, 0}, {length, 0, 0}, {length, 0, length}}, 2, {.orientToPath = true}).SetEase(Ease::Linear);
        for (int frame = 0; frame < 6; ++frame) {
            float before = X();
            Run(1);
            EXPECT_GT(X(), before);
            EXPECT_GT(object->Forward().x, 0.7f);
        }
        Tweens::KillAll(object);
    }
}

TEST_F(TweenTest, SequencesKeepTheirOrder) {
    Sequence all;
    all.Append(Tweens::LocalMove(object, {1, 0, 0}, 1).SetEase(Ease::Linear)).AppendCallback(Mark('a')).AppendPause(0.5f);
    all.Append(Tweens::LocalMove(object, {2, 0, 0}, 1).SetEase(Ease::Linear)).Join(Tweens::Scale(object, 3, 0.5f)).InsertCallback(0.5f, Mark('i'));
    all.OnComplete(Mark('c'));
    Run(12);
    EXPECT_NEAR(X(), 1, 1e-3);
    EXPECT_EQ(log, "ia");
    EXPECT_EQ(object->LocalScale().x, 1);
    Run(8);
    EXPECT_NEAR(X(), 1.5, 1e-3);
    EXPECT_EQ(object->LocalScale().x, 3);
    Run(6);
    EXPECT_NEAR(X(), 2, 1e-3);
    EXPECT_EQ(log, "iac");
}

TEST_F(TweenTest, SequencesBelongToTheTargetsOfTheirTweens) {
    GameObject* other = GameObject::Create("other");
    auto both = [&] {
        Sequence all;
        all.Append(Tweens::LocalMove(object, {1, 0, 0}, 1)).Join(Tweens::LocalMove(other, {1, 0, 0}, 1)).OnComplete(Mark('c'));
        return all;
    };
    Tween all = both();
    EXPECT_TRUE(Tweens::IsTweening(object));
    Tweens::KillAll(object);
    EXPECT_FALSE(Tweens::IsTweening(object));
    EXPECT_TRUE(all.IsActive()) << "the other object's tween continues";
    Run(12);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(other->LocalPosition().x, 1);
    EXPECT_EQ(log, "c");
    both();
    Tweens::KillAll(object);
    Tweens::KillAll(other);
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, EndsWhenItsTargetIsDestroyed) {
    GameObject* guest = GameObject::Create("guest");
    TweenPlayer* caller = guest->Add<TweenPlayer>();
    caller->Kill();
    auto part = [&] { return Tweens::LocalMove(guest, {1, 0, 0}, 0.1f); };
    Tweens::LocalMove(guest, {1, 0, 0}, 1).Pause();
    part().Keep();
    Sequence().Append(part()).SetLoops(-1);
    Sequence().Append(part()).Pause();
    Sequence().Append(part()).Keep();
    Sequence().AppendPause(0.1f).AppendCallback({caller, [] {}}).SetLoops(-1);
    Run(3);
    EXPECT_EQ(Tweens::Count(), 6);
    guest->Destroy();
    Run(2);
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, SequencesRunEachRoundCompletely) {
    Sequence all;
    all.AppendCallback(Mark('0')).Append(Tweens::LocalMove(object, {1, 0, 0}, 0.5f).SetEase(Ease::Linear).OnComplete(Mark('p'))).AppendCallback(Mark('e'));
    all.SetLoops(3).OnComplete(Mark('c'));
    Run(7);
    EXPECT_EQ(log, "0pe0");
    EXPECT_NEAR(X(), 0.4f, 1e-3);
    Run(9);
    EXPECT_EQ(log, "0pe0pe0pec");
}

TEST_F(TweenTest, VeryShortSequencesKeepLooping) {
    Sequence all;
    all.Append(Tweens::LocalMove(object, {1, 0, 0}, 1e-9f)).SetLoops(-1);
    Run(2);
    EXPECT_TRUE(all.IsActive());
}

TEST_F(TweenTest, FromTweensLeaveTheTargetAloneDuringTheirDelay) {
    Tweens::LocalMove(object, {4, 0, 0}, 1).SetFrom().SetDelay(0.5f).OnStart(Mark('s'));
    EXPECT_EQ(X(), 4);
    object->SetLocalPosition({7, 0, 0});
    Run(4);
    EXPECT_EQ(X(), 7);
    EXPECT_EQ(log, "");
    Run(12);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(log, "s");
}

TEST(EaseTest, CurvesHaveTheirShapes) {
    struct {
        Ease ease;
        float at, value;
    } cases[] = {{Ease::Linear, 0.3f, 0.3f}, {Ease::InSine, 1 / 3.0f, 0.133975f}, {Ease::InQuad, 0.5f, 0.25f}, {Ease::OutQuad, 0.5f, 0.75f},
                 {Ease::InOutCubic, 0.25f, 0.0625f}, {Ease::OutInQuad, 0.25f, 0.375f}, {Ease::OutInQuad, 0.75f, 0.625f}, {Ease::InQuart, 0.5f, 0.0625f},
                 {Ease::OutQuint, 0.5f, 0.96875f}, {Ease::InExpo, 0.5f, 0.03125f}, {Ease::InCirc, 0.6f, 0.2f}, {Ease::InBack, 0.5f, -0.0876975f},
                 {Ease::OutBack, 0.5f, 1.0876975f}};
    for (auto c : cases) EXPECT_NEAR(ApplyEase(c.ease, c.at), c.value, 1e-5f) << int(c.ease);
    for (int ease = 0; ease < int(Ease::Custom); ++ease) {
        EXPECT_EQ(ApplyEase(Ease(ease), 0), 0) << ease;
        EXPECT_EQ(ApplyEase(Ease(ease), 1), 1) << ease;
    }
}

TEST_F(TweenTest, TweenPlayerPlaysTheTweenOfATemplate) {
    GameObject* lid = Templates::Parse("<Object><component is='TweenPlayer' what='Move' to='0 2 0' seconds='1' ease='Linear' auto='false'/></Object>", "Lid.xml")->Build();
    auto* player = lid->Get<TweenPlayer>();
    player->OnComplete().Add(Mark('c'));
    auto y = [&] { return lid->LocalPosition().y; };
    Run(3);
    EXPECT_EQ(y(), 0);
    player->PlayForwards();
    Run(5);
    player->Pause();
    Run(5);
    EXPECT_NEAR(y(), 1, 1e-3);
    player->PlayBackwards();
    Run(10);
    EXPECT_EQ(y(), 0);
    EXPECT_EQ(log, "");
    player->PlayForwards();
    player->JumpToEnd();
    player->JumpToEnd();
    EXPECT_EQ(y(), 2);
    EXPECT_EQ(log, "c");
}

TEST_F(TweenTest, CanBeEndedByItsOwnCallbacks) {
    Tween self = Tweens::LocalMove(object, {1, 0, 0}, 1);
    self.OnStep({&owner, [&] { self.Kill(); }});
    Run(2);
    EXPECT_FALSE(self.IsActive());
    Tweens::LocalMove(object, {1, 0, 0}, 1).OnStep({&owner, [this] { object->Destroy(); }}).OnComplete(Mark('x'));
    Run(15);
    EXPECT_EQ(log, "");
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, ShrinkAwayStopsTheObjectAndDestroysIt) {
    Tweens::LocalMove(object, {10, 0, 0}, 1).OnComplete(Mark('m'));
    Ref<GameObject> thing = object;
    Tweens::ShrinkAway(object, 1).SetEase(Ease::Linear).SetDelay(0.5f);
    Run(10);
    EXPECT_EQ(X(), 0);
    EXPECT_NEAR(object->LocalScale().x, 0.5f, 1e-3);
    Run(6);
    EXPECT_FALSE(thing);
    EXPECT_EQ(log, "");
}

// The cart moves away during the hop.
TEST_F(TweenTest, HopsFollowTheObjectsNewParent) {
    GameObject *cart = GameObject::Create("cart"), *hand = GameObject::Create("hand");
    auto load = [&](Vector3 place) {
        WorldPose was = WorldPose::Of(*object);
        object->SetParent(cart);
        object->SetLocalPosition(place);
        object->SetLocalAngles({0, 90, 0});
        return Tweens::Hop(object, was, 1, 1).OnComplete(Mark('c'));
    };
    object->SetPosition({0, 0, 4});
    load({0, 2, 0});
    EXPECT_EQ(object->Position(), Vector3(0, 0, 4));
    float top = 0;
    for (int i = 0; i < 11; ++i) {
        cart->SetPosition({float(i), 0, 0});
        Run(1);
        top = std::max(top, object->Position().y);
    }
    EXPECT_NEAR(top, 3, 0.05f);
    EXPECT_EQ(object->Position(), Vector3(10, 2, 0));
    EXPECT_NEAR(object->Angles().y, 90, 1e-3f);
    EXPECT_EQ(log, "c");

    // Hopping to the same place again doesn't delay the hop, hopping to another place starts in mid-air, and another parent ends the hop.
    Tween first = load({0, 0, 0});
    Run(5);
    EXPECT_EQ(load({0, 0, 0}), first);
    Run(2);
    float height = object->Position().y;
    EXPECT_NE(load({3, 0, 0}), first);
    EXPECT_EQ(object->Position().y, height);
    Run(11);
    EXPECT_EQ(object->LocalPosition(), Vector3(3, 0, 0));
    load({0, 0, 0});
    Run(3);
    object->SetParent(hand);
    object->SetLocalPosition({0, 1, 0});
    Run(11);
    EXPECT_EQ(object->Position(), Vector3(0, 1, 0));
    EXPECT_EQ(log, "cc");
    EXPECT_EQ(Tweens::Count(), 0);
}

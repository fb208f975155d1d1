#include "engine/time/Clock.h"
#include "framework/ui/widgets/Movers.h"

#include "WidgetFixture.h"

struct MoversTest : WidgetFixture {};

TEST_F(MoversTest, PopsInShrinksAndFadesIn) {
    GameObject* card = Build("<Image size='40 40' has='PopsIn' from='3'/>")->Child(0);
    int arrived = 0;
    card->Get<PopsIn>()->OnArrived().Add({card, [&] { ++arrived; }});
    auto looks = [&] { return Vector2(card->LocalScale().x, card->Get<CanvasGroup>()->Alpha()); };
    EXPECT_EQ(looks(), Vector2(3, 0));
    Engine::Run(0.15);
    EXPECT_LT(glm::distance(looks(), Vector2(2, 0.5f)), 0.2f);
    Engine::Run(0.2);
    EXPECT_EQ(looks(), Vector2(1, 1));
    EXPECT_EQ(arrived, 1);
}

// Waves run in real time, because the game may be paused.
TEST_F(MoversTest, LappingWaveMovesDuringAPause) {
    GameObject* sea = Build("<Object size='200 50'><Image name='One' at='40 0' size='60 16' has='LappingWave'/><Image name='Other' at='-40 0' size='60 16' has='LappingWave'/></Object>")->Child(0);
    Clock::SetTimeScale(0);
    Image *one = sea->Find("One")->Get<Image>(), *other = sea->Find("Other")->Get<Image>();
    float strongest = 0, apart = 0, last = 0;
    for (int frame = 0; frame < 900; ++frame) {
        Engine::Step(1.0 / 60);
        float at = one->Object()->Rect()->AnchoredPosition().x, ink = one->Color().a;
        EXPECT_TRUE(frame == 0 || std::abs(at - last) < 1 || ink < 0.05f) << "the wave jumps back only while it is invisible";
        EXPECT_NEAR(at, 40, 11);
        last = at;
        strongest = std::max(strongest, ink);
        apart = std::max(apart, std::abs(ink - other->Color().a));
    }
    EXPECT_EQ(strongest, 1);
    EXPECT_GT(apart, 0.5f);
}

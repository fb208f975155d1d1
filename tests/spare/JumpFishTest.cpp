/*
 * Builds a fish from a template and lets it jump twice over: once to the end of its three leaps,
 * once stopped during the second. Leaps are counted frame by frame from the visibility of the
 * child object.
 */
#include "../app/GameTest.h"
#include "engine/assets/Template.h"
#include "spare/kit/JumpFishCom.h"

struct JumpFishTest : HarbourTest {};

// The fish is only visible while it jumps.
TEST_F(JumpFishTest, JumpsTheGivenNumberOfTimesUnlessStopped) {
    GameObject* place = Templates::Parse("<Object at='0 1 5' has='JumpFishCom' m_fish='Fish' m_magicBuffPos='.'><Object name='Fish'/></Object>", "Leap.xml")->Build();
    auto* fish = place->Get<JumpFishCom>();
    fish->Init();
    EXPECT_EQ(place->LocalScale(), Vector3(2));
    for (bool isStopped : {false, true}) {
        fish->StartJump(3);
        int leaps = 0, highest = 0;
        bool wasSeen = false;
        for (int frame = 0; frame < 60 * 7; ++frame) {
            bool isSeen = place->Find("Fish")->ActiveSelf();
            // The exchange runs only while the fish is seen, so a leap counts once, on the frame
            // in which it appears; the next line resets the flag when it hides.
            leaps += isSeen && !std::exchange(wasSeen, isSeen);
            wasSeen = isSeen;
            highest = std::max(highest, int(place->Find("Fish")->LocalPosition().y * 10));
            // This repeats on each later frame while the count stays at 2, so EndJump must bear
            // being called again.
            if (isStopped && leaps == 2) fish->EndJump();
            Engine::Step(1.0 / 60);
        }
        EXPECT_EQ(leaps, isStopped ? 2 : 3);
        EXPECT_GT(highest, 10);
        EXPECT_FALSE(wasSeen);
        EXPECT_LE(std::abs(place->LocalPosition().x), 3);
        EXPECT_EQ(place->LocalPosition().z, 5);
    }
}

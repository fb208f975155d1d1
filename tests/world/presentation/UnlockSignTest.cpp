#include "world/presentation/UnlockSignCom.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"

// Models that look the same for 60 frames are drawn into a texture for the next frames. If the sign rested that long, each hop would redraw
// that texture.
TEST(UnlockSignTest, HopsWhileAffordableWithoutLongRests) {
    Context context;
    auto pattern = Templates::Parse("<Object has='UnlockSignCom'><Model name='yuanjiaojuxing'/></Object>", "Sign.xml");
    GameObject* sign = pattern->Build();
    auto place = [&] {
        GameObject* board = sign->Find("yuanjiaojuxing/Body");
        return board ? board->LocalPosition() : Vector3(0);
    };
    auto longestRest = [&] {
        int longest = 0, rest = 0;
        Vector3 last = place();
        for (int frame = 0; frame < 600; ++frame) {
            Engine::Step(1.0 / 60);
            Vector3 now = place();
            rest = std::exchange(last, now) == now ? rest + 1 : 0;
            longest = std::max(longest, rest);
        }
        return longest;
    };
    EXPECT_EQ(longestRest(), 600);
    sign->Get<UnlockSignCom>()->SetCanUnlock(true);
    EXPECT_LT(longestRest(), 60);
    sign->Get<UnlockSignCom>()->SetCanUnlock(false);
    EXPECT_EQ(place(), Vector3(0)) << "the board returns to the ground when the player can't pay any more";
    EXPECT_EQ(longestRest(), 600);
}

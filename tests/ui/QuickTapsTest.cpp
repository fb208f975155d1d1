// Quick taps near the edge of a button. They often miss, and what they press opens, closes and moves other things.
#include "../../tools/player/GrownChapter.h"
#include "../app/GameTest.h"
#include "engine/numbers/Random.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

struct QuickTapsTest : HarbourTest {
    static Rect PositionOf(const GameObject& widget) {
        auto corners = const_cast<GameObject&>(widget).Rect()->WorldCorners();
        Vector2 low = Canvas::WorldToPixels(Vector2(corners[0])), high = Canvas::WorldToPixels(Vector2(corners[2]));
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    // The button that a finger would press at this position; null if there is none.
    static GameObject* ButtonAt(Vector2 pixels) {
        auto hits = Pointers::HitsAt(Canvas::PixelsToWorld(pixels));
        GameObject* hit = hits.empty() ? nullptr : hits.front();
        while (hit && !hit->Get<Button>()) hit = hit->Parent();
        return hit;
    }
    static std::vector<GameObject*> Buttons() {
        std::vector<GameObject*> all;
        for (Button* button : Scenes::FindAll<Button>())
            if (ButtonAt(PositionOf(*button->Object()).Center()) == button->Object()) all.push_back(button->Object());
        return all;
    }
    static void Tap(Vector2 at) {
        for (auto kind : {PointerInput::Kind::Down, PointerInput::Kind::Up}) {
            Input::Push({kind, 0, at});
            Engine::Run(0.04);
        }
    }
    Random random{1};
};

TEST_F(QuickTapsTest, DontBuyAnythingThatHasJustAppeared) {
    GrowChapter(30);
    PlayerModel& player = *DataStatic::player();
    std::vector<std::string> panels{"MachinePanel", "DetailsPanel", "ResourceNotEnoughPanel", "OrderPanel", "ManagerPanel"};
    int bought = 0;
    for (int round = 0; round < 80; ++round) {
        Mgr::uiMgr()->CloseUntilMainPanel();
        player.SetGem(random.Range(0, 3) == 0 ? 30 : 5000);
        player.SetStar(300);
        player.SetMoney(BigInteger(1000000000), false);
        Engine::Run(1);
        game->OpenPanel(random.Choice(panels));
        Engine::Run(1);
        const std::vector<GameObject*> known = Buttons();
        ASSERT_FALSE(known.empty());
        const Rect aim = PositionOf(*random.Choice(known));
        const Vector2 edge = aim.Center() + Vector2{random.Range(-0.6f, 0.6f) * aim.width, (random.Range(0, 2) == 0 ? 0.55f : -0.55f) * aim.height};
        std::string story;
        for (int tap = 0; tap < 6; ++tap) {
            const Vector2 place = edge + Vector2{random.Range(-12.0f, 12.0f), random.Range(-12.0f, 12.0f)};
            const GameObject* button = ButtonAt(place);
            story += "\n" + (button ? button->Path() : "nothing");
            const bool isNew = button && std::ranges::count(known, button) == 0;
            const int gems = player.GetGem(), stars = player.GetStar();
            const BigInteger money = player.GetMoney();
            Tap(place);
            const bool hasPaid = player.GetGem() < gems || player.GetStar() < stars || player.GetMoney() < money;
            bought += hasPaid;
            EXPECT_FALSE(isNew && hasPaid) << "round " << round << story;
            Engine::Run(random.Range(0.0f, 0.35f));
        }
    }
    EXPECT_GT(bought, 5);
}

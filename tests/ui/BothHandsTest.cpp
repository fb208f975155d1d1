// Simulates a child who plays with the phone: three fingers at the same time in random places, the Back key, other apps, and a bad network.
#include "../app/GameTest.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class BothHandsTest : public GameTest, public testing::WithParamInterface<Vector2> {
protected:
    // Most touches are on a button that can be reached, the others anywhere.
    Vector2 Place() {
        std::vector<Vector2> places;
        for (const Button* button : Scenes::FindAll<Button>()) {
            auto corners = button->Object()->Rect()->WorldCorners();
            Vector2 middle = Vector2(corners[0] + corners[2]) * 0.5f;
            auto hits = Pointers::HitsAt(middle);
            if (!hits.empty() && hits.front()->IsChildOf(button->Object())) places.push_back(Canvas::WorldToPixels(middle));
        }
        Vector2 screen = Device::ScreenSize();
        if (places.empty() || random.Range(0, 3) == 0) return {random.Range(0.0f, screen.x), random.Range(0.0f, screen.y)};
        return random.Choice(places);
    }
    void Finger(int finger) {
        using K = PointerInput::Kind;
        bool& isDown = down[size_t(finger)];
        bool moves = isDown && random.Range(0, 3) == 0;
        Vector2& place = places[size_t(finger)];
        if (moves) place += Vector2{random.Range(-60.0f, 60.0f), random.Range(-60.0f, 60.0f)};
        else if (!isDown) place = Place();
        Input::Push({moves ? K::Move : isDown ? K::Up : K::Down, finger, place});
        if (!moves) isDown = !isDown;
    }
    void Disturb() {
        switch (random.Range(0, 40)) {
            case 0: Input::PushKey(Key::Back); break;
            case 1: Engine::Pause(), Clock::PushCalendar(random.Range(1, 20000)), Engine::Resume(1); break;
            case 2: Device::SetNetworkReachable(false); break;
            case 3: Engine::Run(5); break;
            default: Device::SetNetworkReachable(true);
        }
    }
    Random random{5};
    std::array<bool, 3> down{};
    std::array<Vector2, 3> places{};
};

TEST_P(BothHandsTest, CauseNoErrors) {
    settings.screen = GetParam();
    Start();
    RunUntil(InHarbour, 10);
    DataStatic::player()->SetMoney(1000000, false);
    std::set<std::string> screens;
    for (int i = 0; i < 1200; ++i) {
        Finger(random.Range(0, 3));
        Disturb();
        Engine::Run(random.Range(0.0f, 0.2f));
        for (GameObject* screen : Mgr::uiMgr()->GetUIRoot()->Children())
            if (screen->ActiveInHierarchy()) screens.insert(screen->Name());
    }
    EXPECT_EQ(Log::Find("error: "), std::vector<std::string>());
    EXPECT_GT(screens.size(), 12u) << "the touches open enough panels";
    // Lift all fingers. The player must then be in the harbour or in the town.
    for (int finger : {0, 1, 2})
        if (down[size_t(finger)]) Finger(finger);
    Device::SetNetworkReachable(true);
    Engine::Run(10);
    EXPECT_TRUE(InHarbour() || IsOpen("TownMainPanel"));
}
INSTANTIATE_TEST_SUITE_P(Screens, BothHandsTest, testing::Values(Vector2(720, 1280), Vector2(1600, 900)));

// A gift code is typed in, pays its reward once, and can't be used again.
#include "../app/GameTest.h"
#include "engine/render/Window.h"
#include "engine/render/WindowInput.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "shop/GiftCodePanel.h"
#include "ui/dialogs/SettingsPanel.h"

namespace {
struct GiftCodeTest : GameTest {
    static void Redeem(const char* code) {
        GameObject* dialog = Mgr::uiMgr()->Get<GiftCodePanel>()->m_go()->Find("Bg/Bg2");
        dialog->Find("InputField")->Get<InputField>()->SetText(code);
        Pointers::Click(*dialog->Find("ButtonSet/ConfirmBtn"));
        Engine::Run(0.1);
    }
};
}  // namespace

// Sends letters as a keyboard does: the window accepts them only while an input field waits for text.
TEST_F(GiftCodeTest, AcceptsLettersOnlyInTheSelectedField) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::string error;
    auto window = Window::Open({}, error);
    if (!window) GTEST_SKIP() << "there is no window on this machine: " << error;
    Start();
    RunUntil([] { return InHarbour(); }, 60);
    GameObject* dialog = Mgr::uiMgr()->Add<GiftCodePanel>()->m_go()->Find("Bg/Bg2");
    auto* field = dialog->Find("InputField")->Get<InputField>();
    auto type = [&](const char* text) {
        WindowInput::PassEvents(*window);
        window->Type(text);
        WindowInput::PassEvents(*window);
        Engine::Run(0.1);
    };
    type("early");
    EXPECT_EQ(field->GetText(), "");
    Pointers::Click(*field->Object());
    type("frühling");
    EXPECT_EQ(field->GetText(), "frühling");
    Input::PushKey(Key::Enter);
    Engine::Run(0.1);
    type("late");
    EXPECT_EQ(field->GetText(), "frühling");
}

TEST_F(GiftCodeTest, PaysEachValidCodeOnce) {
    Write("remote.json", R"({"GiftCodeOpen": true, "GiftCodeConfig": {"spring": "3_50;2_4", "broken": "3_50;many", "Capital": "3_9"}})");
    Start();
    RunUntil([] { return InHarbour() && AppStatic().IsOpenGiftCode; }, 60);
    Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Add<SettingsPanel>()->m_go(), "Root/Foot/GiftCodeBtn"));
    ASSERT_TRUE(IsOpen("GiftCodePanel"));
    PlayerModel& player = *DataStatic::player();
    int gems = player.GetGem(), stars = player.GetStar();
    struct {
        const char* typed;
        int gems, stars;
    } cases[] = {{"", 0, 0}, {" \u3000", 0, 0}, {"winter", 0, 0}, {"Capital", 0, 0}, {"broken", 0, 0}, {" \u3000SpRing\u00A0 ", 50, 4}, {"spring", 50, 4}};
    for (auto [typed, moreGems, moreStars] : cases) {
        Redeem(typed);
        EXPECT_EQ(player.GetGem() - gems, moreGems) << typed;
        EXPECT_EQ(player.GetStar() - stars, moreStars) << typed;
    }
    EXPECT_TRUE(Pointers::HitsAt({0, 0}).at(0)->IsChildOf(Mgr::uiMgr()->Get("GetPropsPanel")->m_go())) << "the gifts are in front of the other panels";
}

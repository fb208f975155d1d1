#include "spare/components/OffLineMan.h"

#include "../../framework/ui/PanelFixture.h"
#include "engine/render/WorldPictures.h"
#include "framework/ui/UIPanelTweenCtrl.h"

struct OffLineManTest : PanelFixture {};

TEST_F(OffLineManTest, FadesWithItsPanelWhileTheGameIsPaused) {
    GameObject* panel = Templates::Parse("<Object size='9 9'><Object name='Man' has='OffLineMan'><WorldSprite name='Left'/><WorldSprite name='Body' color='#FF000080'/>"
                                         "<WorldSprite name='Right'/></Object></Object>", "Panel.xml")->Build();
    auto* man = panel->GetInChildren<OffLineMan>();
    man->SetOrderLayer(7);
    auto part = [&](const char* name) { return man->Object()->Find(name)->Get<WorldSprite>(); };
    EXPECT_EQ(part("Left")->Order(), 7);
    EXPECT_EQ(part("Body")->Order(), 8);
    EXPECT_EQ(part("Right")->Order(), 8);
    Clock::SetTimeScale(0);
    CFramework::UIPanelTweenCtrl::PushTweenInHandler(panel, {eUIEffect::TweenAlphaIn}, 1, false, false);
    EXPECT_EQ(part("Body")->Color().a, 0);
    EXPECT_EQ(part("Body")->Color().r, 1);
    Engine::Run(1.1);
    EXPECT_EQ(part("Body")->Color().a, 1);
    CFramework::UIPanelTweenCtrl::PopTweenOutHandler(panel, {eUIEffect::TweenAlphaOut}, 1, false, false);
    Engine::Run(0.5);
    EXPECT_NEAR(part("Left")->Color().a, 0.5f, 0.4f);
    Engine::Run(0.6);
    EXPECT_EQ(part("Left")->Color().a, 0);
}

#include "debug/TestScripts.h"

#include "debug/DebugPanel.h"
#include "engine/anim/Animator.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Typing.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "ui/pieces/TipPanel.h"

FIELDS_OF(UITest, Component)
FIELDS_OF(TestAnimationSpped, Component, speed)
FIELDS_OF(TestFixerVelmTests, Component, Test1, RTLText1, StrTest1, StrTest2, StrTest3)
FIELDS_OF(TestNewWorkerCom, Component, playerIndex)

// Letters only come while somebody asks for them.
static void AskForKeys(bool on) {
    if (on) Typing::Get().where = Rect();
    else Typing::Get().where.reset();
}

// ---------------------------------------------------------------- panels
void UITest::Init() { Mgr::uiMgr()->Add<DebugPanel>(); }
void UITest::OnEnable() { AskForKeys(true); }
void UITest::OnDisable() { AskForKeys(false); }
void UITest::Update() {
    auto open = [](std::string_view name) {
        if (const CFramework::PanelClass* panel = CFramework::FindPanel(name)) Mgr::uiMgr()->Add(*panel, true);
    };
    for (char key : Input::TextThisFrame()) switch (key) {
            case '2': open("LoadingPanel"); break;
            case '3': TipPanel::Show("Test333333333333333333"); break;
            case '4': open("ADPanel"); break;
            case '5': Init(); break;
            default: break;
        }
}

// ---------------------------------------------------------------- clips and texts
void TestAnimationSpped::Start() {
    auto* player = Object()->GetInChildren<ClipPlayer>();
    if (player && !player->Current().empty()) player->Play(player->Current(), speed);
}

void TestFixerVelmTests::Start() {
    for (Text* text : {Test1.Get(), RTLText1.Get()})
        if (text) text->SetText(StrTest3);
}

// ---------------------------------------------------------------- figures
void TestNewWorkerCom::Start() {
    skinIndex = playerIndex;
    Show();
}
void TestNewWorkerCom::OnEnable() { AskForKeys(true); }
void TestNewWorkerCom::OnDisable() { AskForKeys(false); }

void TestNewWorkerCom::Show() {
    if (Object()->ChildCount() == 0) return;
    skinIndex = std::clamp(skinIndex, 0, Object()->ChildCount() - 1);
    for (int i = 0; i < Object()->ChildCount(); ++i) Object()->Child(i)->SetActive(i == skinIndex);
    anim = Object()->Child(skinIndex)->GetInChildren<Animator>();
    if (!anim) return;
    auto poses = anim->Clips();
    if (index < int(poses.size())) anim->Play(poses[size_t(index)].first);
}

void TestNewWorkerCom::Update() {
    for (char key : Input::TextThisFrame()) {
        int poses = anim ? int(anim->Clips().size()) : 1, figures = Object()->ChildCount();
        switch (std::toupper(key)) {
            case 'R': index = 0; break;
            case 'D': index = std::min(index + 1, poses - 1); break;
            case 'A': index = std::max(index - 1, 0); break;
            case 'C': skinIndex = std::min(skinIndex + 1, figures - 1); break;
            case 'Z': skinIndex = std::max(skinIndex - 1, 0); break;
            default: continue;
        }
        Show();
    }
}

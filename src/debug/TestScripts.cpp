#include "debug/TestScripts.h"

#include "debug/DebugPanel.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/LayoutQueue.h"
#include "engine/ui/Typing.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "spare/text/LocalizationComs.h"
#include "ui/pieces/TipPanel.h"

FIELDS_OF(UITest, Component)
FIELDS_OF(TestAnimationSpped, Component, speed)
FIELDS_OF(NewBehavIoUrScript, Component)
FIELDS_OF(TestFixerVelmTests, Component, Test1, RTLText1, StrTest1, StrTest2, StrTest3)

void AskForKeys(bool on) {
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
    if (Test1) Test1->SetText(StrTest3);
    if (RTLText1) RTLText1->SetText(StrTest3);
}

void NewBehavIoUrScript::LateUpdate() {
    for (const Ref<GameObject>& element : Layout::Waiting()) {
        const Canvas* canvas = ObjectValidForUpdate(element) ? element->GetInParent<Canvas>() : nullptr;
        if (canvas) Log::Info("{}引起{}网格重建", element->Name(), canvas->Name());
    }
}

#include "ui/pieces/WorldSheet.h"

#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/Service.h"

void WorldSheet::Init() {
    GameObject* sheet = m_go()->GetInChildren<Panel>()->Object();
    Need<Button>(m_go(), "Mask")->OnClick().Add({this, &WorldSheet::OnClickCloseBtn});
    Need<Button>(sheet, "CloseBtn")->OnClick().Add({this, &WorldSheet::OnClickCloseBtn});
    if (!m_go()->Find("ChangeBtn")) return;
    Need<Button>(m_go(), "ChangeBtn/Left")->OnClick().Add({this, &WorldSheet::ClickLeftBtn});
    Need<Button>(m_go(), "ChangeBtn/Right")->OnClick().Add({this, &WorldSheet::ClickRightBtn});
}

void WorldSheet::OnClickCloseBtn() { Mgr::uiMgr()->Close(*CFramework::FindPanel(ClassName()), true, false); }

void WorldSheet::Close() {
    Service<IWorldCamera>().Release();
    Unmark();
    UIObject::Close();
}

void WorldSheet::Unmark() {
    if (mark_) Mgr::effectMgr()->DestroyEffect(mark_.Get());
    mark_ = nullptr;
}

void WorldSheet::ShowArrows(bool isAnyOther) { Need<GameObject>(m_go(), "ChangeBtn")->SetActive(isAnyOther); }

float WorldSheet::Height() const { return m_go()->GetInChildren<Panel>()->Object()->Rect()->Size().y; }
void WorldSheet::LookAt(Vector3 thing, Vector3 beside) {
    Service<IWorldCamera>().FocusOn(thing + beside, Height());
    Unmark();
    mark_ = Mgr::effectMgr()->CreateEffect("ChosenEffect", thing, false, 0);
}
void WorldSheet::Follow(GameObject& moving) { Service<IWorldCamera>().Follow(moving, Height()); }

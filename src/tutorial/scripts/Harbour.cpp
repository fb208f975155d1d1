#include "tutorial/scripts/Harbour.h"

#include "core/EvtDispatcher.h"
#include "core/components/UIShader.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "tutorial/scripts/Camera.h"
#include "ui/dialogs/OfflinePanel.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

static constexpr WharfIndex First{0};

void ShowBeltButton() {
    ZoomIn();
    LookAt("BeltButton1");
}

void PushBelt() {
    BeltEnergeSystem::Inst().AddActiveTime(First, 10);
    SplineInitCom* factory = SplineInitCom::inst();
    if (factory && !factory->GetRoomComs().empty() && !factory->GetRoomComs()[0]->wharf().empty()) factory->GetRoomComs()[0]->wharf()[0]->OnClickBeltButton();
}

bool BeltIsFull() {
    TimeCounter* energy = BeltEnergeSystem::Inst().GetTimeCounter(First);
    return !energy || energy->CurrentTime() > 90;
}

void KeepBeltRunning() {
    BeltEnergeSystem::Inst().CheckTimeCounter();
    BeltEnergeSystem::Inst().AddActiveTime(First, 100);
}

void StopHeldButtons() { EvtDispatcher::Trigger(Events::OnTutorialForceCloseBtn); }

void WakeButton(const char* target) {
    GameObject* button = Targets::Find(target);
    if (!button) return;
    if (auto* pressed = button->Get<Button>()) pressed->SetInteractable(true);
    for (Image* picture : button->GetAllInChildren<Image>(true)) UIShader::Recovery(picture);
}

void BeginInHarbour() { Mgr::uiMgr()->Close<OfflinePanel>(); }

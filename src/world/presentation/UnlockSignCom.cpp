#include "world/presentation/UnlockSignCom.h"

#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "world/presentation/ClickObjCom.h"

FIELDS_OF(UnlockSignCom, Component)

// It looks at the player, however the thing it belongs to stands.
void UnlockSignCom::Start() {
    if (GameObject* plate = Object()->Find("yuanjiaojuxing")) plate->SetAngles({0, 45, 0});
}

void UnlockSignCom::SetCanUnlock(bool can) {
    if (std::exchange(canUnlock_, can) == can) return;
    GameObject* plate = Object()->Find("yuanjiaojuxing");
    if (auto* look = plate ? plate->Get<Model>() : nullptr) look->SetModel(can ? "sign_unlock_ready" : "sign_unlock");
}

void UnlockSignCom::SetClickAction(Callback<void()> action) { Need<ClickObjCom>(Object())->SetAction(std::move(action)); }

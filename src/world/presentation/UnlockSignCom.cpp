#include "world/presentation/UnlockSignCom.h"

#include "engine/anim/MovingPart.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "world/presentation/ClickObjCom.h"

FIELDS_OF(UnlockSignCom, Component)

// Turn the plate to the camera, whatever the direction of its object.
void UnlockSignCom::Start() {
    if (GameObject* plate = Object()->Find("yuanjiaojuxing")) plate->SetAngles({0, 45, 0});
}

// Only the board hops; its shadow stays on the ground. The pause must be shorter than 60 frames: models that look the same for that long
// are drawn into a texture for the next frames, and each hop would draw that texture anew.
Tween UnlockSignCom::Hop(GameObject& sign) {
    constexpr float Height = 0.6f, Half = 0.24f, Rest = 0.7f;
    GameObject* board = sign.Find("Body");
    if (!board) {
        board = GameObject::Create("Body", &sign);
        board->Add<MovingPart>();
    }
    Sequence hops;
    hops.Append(Tweens::LocalMove(board, {0, Height, 0}, Half).SetEase(Ease::OutQuad));
    hops.Append(Tweens::LocalMove(board, {}, Half).SetEase(Ease::InQuad)).AppendPause(Rest).SetLoops(-1);
    return hops;
}

void UnlockSignCom::SetCanUnlock(bool can) {
    if (std::exchange(canUnlock_, can) == can) return;
    GameObject* plate = Object()->Find("yuanjiaojuxing");
    if (!plate) return;
    if (auto* look = plate->Get<Model>()) look->SetModel(can ? "sign_unlock_ready" : "sign_unlock");
    if (can) {
        hops_ = Hop(*plate);
    } else {
        hops_.Rewind();
        hops_.Kill();
    }
}

void UnlockSignCom::SetClickAction(Callback<void()> action) { Need<ClickObjCom>(Object())->SetAction(std::move(action)); }

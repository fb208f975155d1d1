#include "world/visitors/VipManCom.h"

#include "core/OrrinExtension.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"

FIELDS_OF(VipManCom, Component)

static constexpr float Speed = 2;

void VipManCom::PlayWalkAnim(float pace) { Need<ClipPlayer>(Object(), "Body")->Play("walk", pace, 0.1f); }
void VipManCom::PlayIdleAnim() { Need<ClipPlayer>(Object(), "Body")->Play("idle", 1, 0.2f); }

void VipManCom::SetPoint(std::vector<Vector3> point, IOnClick& ship) {
    ship_ = &ship;
    m_MovePoint = std::move(point);
}

void VipManCom::ToVipRoom() {
    hasClicked = false;
    Object()->SetPosition(m_MovePoint.front());
    PlayWalkAnim(1);
    std::vector<Vector3> way(m_MovePoint.begin() + 1, m_MovePoint.end());
    float seconds = OrrinExtension::DistanceXZ(m_MovePoint.front(), m_MovePoint.back()) / Speed;
    way_ = Tweens::Path(Object(), way, seconds, {.curved = false, .faces = true}).SetEase(Ease::Linear).OnComplete({this, &VipManCom::PlayIdleAnim});
}

void VipManCom::ReturnShip(Callback<void()> act) {
    constexpr float Pause = 1;
    way_.Kill();
    Vector3 here = Object()->Position();
    std::vector<Vector3> way;  // those that lie between him and the boat, the nearest first
    for (Vector3 point : m_MovePoint)
        if (point.x > here.x) way.insert(way.begin(), point);
    if (way.empty()) return act();
    PlayIdleAnim();
    way_ = Tweens::Path(Object(), way, OrrinExtension::DistanceXZ(here, way.back()) / Speed, {.curved = false, .faces = true})
               .SetEase(Ease::Linear)
               .SetDelay(Pause)
               .OnStart({this, [this] { PlayWalkAnim(2); }})
               .OnComplete(std::move(act));
}

void VipManCom::OnClick() {
    if (!hasClicked && ship_) ship_->OnClick();
}

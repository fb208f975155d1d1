/*
 * Moves the VIP between vehicle and shore as a chain of tweens. SetPoint must have stored at least
 * one point before ToVipRoom, whose hop continues in GoAshore and ends with the idle clip.
 * ReturnShip can cut this chain short, since it ends the current tween first.
 */
#include "world/visitors/VipManCom.h"

#include "core/OrrinExtension.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"

FIELDS_OF(VipManCom, VipGuestCom)

static constexpr float Speed = 2;

void VipManCom::PlayWalkAnim(float pace) { Need<ClipPlayer>(Object(), "Body")->Play("walk", pace, 0.1f); }
void VipManCom::PlayIdleAnim() { Need<ClipPlayer>(Object(), "Body")->Play("idle", 1, 0.2f); }

void VipManCom::SetPoint(std::vector<Vector3> point, IOnClick& ship) {
    ship_ = &ship;
    m_MovePoint = std::move(point);
}

void VipManCom::ToVipRoom() {
    hasClicked = false;
    Hop(m_MovePoint.front(), {this, &VipManCom::GoAshore});
}

void VipManCom::GoAshore() {
    PlayWalkAnim(1);
    std::vector<Vector3> way(m_MovePoint.begin() + 1, m_MovePoint.end());
    float seconds = OrrinExtension::DistanceXZ(m_MovePoint.front(), m_MovePoint.back()) / Speed;
    Walk(std::move(way), seconds).SetEase(Ease::Linear).OnComplete({this, &VipManCom::PlayIdleAnim});
}

void VipManCom::ReturnShip(Vector3 seat, Callback<void()> act) {
    constexpr float Pause = 1, Turns = 0.4f;
    move_.Kill();
    Vector3 here = Object()->Position();
    std::vector<Vector3> way;  // the path back to the vehicle
    // Keeps the points with a greater x than the VIP's and reverses their order: from x = 1,
    // points at 5, 3 and 0 become 3, 5.
    for (Vector3 point : m_MovePoint)
        if (point.x > here.x) way.insert(way.begin(), point);
    Callback<void()> board(this, [this, seat, act] { Hop(seat, act); });
    // Without this, front() and back() below would read an empty vector.
    if (way.empty()) return board();
    float seconds = OrrinExtension::DistanceXZ(here, way.back()) / Speed;
    PlayIdleAnim();
    // Starts after 0.6 seconds, so the turn of 0.4 seconds ends as the walk begins.
    Tweens::LookAt(Object(), way.front(), Turns).SetDelay(Pause - Turns);
    Walk(std::move(way), seconds).SetEase(Ease::Linear).SetDelay(Pause).OnStart({this, [this] { PlayWalkAnim(2); }}).OnComplete(std::move(board));
}

void VipManCom::OnClick() {
    if (!hasClicked && ship_) ship_->OnClick();
}

#include "spare/kit/Movers.h"

#include "spare/words/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/time/Clock.h"

namespace VelmGames {
FIELDS_OF(FollowCarCom, Component, targetTrans, distance)
FIELDS_OF(BendraSplineRunerCom, Component)
FIELDS_OF(ForkliftCom, Component, casePosRoot)
FIELDS_OF(RadarPathCom, Component, startPos, endPos, startPosition, endPosition)

void FollowCarCom::Update() {
    if (!targetTrans) return;
    OrrinExtension::LookAtXZ(Object(), targetTrans->Position());
    Vector3 way = Object()->Position() - targetTrans->Position();
    float length = glm::length(way);
    Vector3 place = targetTrans->Position() + (length > 1e-5f ? way / length : Vector3(0)) * distance;
    place.y = Object()->Position().y;
    Object()->SetPosition(place);
    targetPosition = place;
}

void BendraSplineRunerCom::SetSpline(Spline* line, float speed) {
    if (!controller) controller = Object()->Get<Follower>();
    if (!controller) return;
    controller->SetSpline(line, 0);
    SetSpeed(speed);
    controller->SetEnabled(line != nullptr);
    if (!std::exchange(listens_, true)) controller->OnPoint().Add({this, &BendraSplineRunerCom::Reached});
}
void BendraSplineRunerCom::SetSpeed(float spd) {
    if (controller) controller->SetSpeed(isBacking_ ? -spd : spd);
}
void BendraSplineRunerCom::GoBack(bool back) {
    if (!controller) return;
    isBacking_ = back;
    SetSpeed(std::abs(controller->Speed()));
}
int BendraSplineRunerCom::GetPointNum() const { return controller && controller->GetSpline() ? controller->GetSpline()->PointCount() : 0; }
void BendraSplineRunerCom::SetToPos(int id) {
    if (GetPointNum() > 0) controller->SetPosition(controller->GetSpline()->DistanceOfPoint(id));
}

void ForkliftCom::Take(int num) {
    if (!casePosRoot) return;
    for (int i = 0; i < casePosRoot->ChildCount(); ++i) casePosRoot->Child(i)->SetActive(i < num);
}
int ForkliftCom::GetCurrentCaseNum() const {
    return casePosRoot ? int(std::ranges::count_if(casePosRoot->Children(), [](GameObject* place) { return place->ActiveInHierarchy(); })) : 0;
}
Routine ForkliftCom::Give(int num) {
    for (; num > 0 && GetCurrentCaseNum() > 0; --num) {
        casePosRoot->Child(GetCurrentCaseNum() - 1)->SetActive(false);
        co_await Seconds(0.1f);
    }
}

void RadarPathCom::PlayPath(GameObject* go, float s, Callback<void()> cb) {
    sec = s;
    startSec = float(Clock::Now());
    targetGo = go;
    endCb = std::move(cb);
    if (startPos) startPosition = startPos->Position();
    if (endPos) endPosition = endPos->Position();
    radar = std::make_unique<Radar>(startPosition, endPosition, s, 10.0f);
}
void RadarPathCom::SetG(float g) {
    if (radar) radar->G = g;
}
void RadarPathCom::Update() {
    if (!targetGo) return;
    float passed = float(Clock::Now()) - startSec;
    targetGo->SetPosition(radar->GetPointAt(passed));
    if (passed < sec) return;
    targetGo.Clear();
    Callback<void()> done = endCb;
    done();
}
}  // namespace VelmGames

#include "events/park/LegoBusCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumVipMan.h"
#include "models/DataStatic.h"

FIELDS_OF(LegoBusCom, Component, startPathRoot, waitPosition, endPathRoot)

void LegoBusCom::Update() {
    if (DataStatic::isSceneChange()) return;
    timer_.Step(Clock::Delta() * timeSpeed_);
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    BusStart();
}

void LegoBusCom::BusStart() {
    constexpr float In = 3, Stay = 2, Out = 6;
    std::vector<Vector3> in = AquariumVipMan::PointsOf(*startPathRoot), out = AquariumVipMan::PointsOf(*endPathRoot);
    in.push_back(waitPosition->Position());
    out.insert(out.begin(), waitPosition->Position());
    Tweens::KillAll(Object());
    Object()->SetPosition(in.front());
    Tweens::Path(Object(), std::move(in), In, {.faces = true}).SetEase(Ease::OutQuart).OnComplete({this, [this, out] {
                                                                                                        Arrived(waitPosition->Position());
                                                                                                        Tweens::Path(Object(), out, Out, {.faces = true}).SetEase(Ease::InOutSine).SetDelay(Stay);
                                                                                                    }});
}

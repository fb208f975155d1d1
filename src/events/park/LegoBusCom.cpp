#include "events/park/LegoBusCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumVipMan.h"
#include "models/DataStatic.h"

FIELDS_OF(LegoBusCom, Component, startPathRoot, waitPosition, endPathRoot)

void LegoBusCom::Initialize(float gap, float process, Callback<void()> countDownEvent, float startTime, float endTime, float waitTime) {
    _timer = TimeCounter(gap, process);
    _onTimerCountDown = std::move(countDownEvent);
    _startPathTime = startTime;
    _endPathTime = endTime;
    _waitTime = waitTime;
}

void LegoBusCom::Update() {
    if (DataStatic::isSceneChange()) return;
    _timer.Step(Clock::Delta() * _timeSpeed);
    if (!_timer.IsFinish()) return;
    _timer.Reset();
    BusStart();
}

void LegoBusCom::BusStart() {
    std::vector<Vector3> startPath = AquariumVipMan::PointsOf(*startPathRoot), endPath = AquariumVipMan::PointsOf(*endPathRoot);
    Vector3 stop = waitPosition->Position();
    startPath.push_back(stop);
    endPath.insert(endPath.begin(), stop);
    Tweens::KillAll(Object());
    Object()->SetPosition(startPath.front());
    auto arrive = [this, endPath] {
        _onTimerCountDown();
        Tweens::Path(Object(), endPath, _endPathTime, {.orientToPath = true}).SetEase(Ease::InCubic).SetDelay(_waitTime - _startPathTime);
    };
    Tweens::Path(Object(), std::move(startPath), _startPathTime, {.orientToPath = true}).SetEase(Ease::OutQuart).OnComplete({this, arrive});
}

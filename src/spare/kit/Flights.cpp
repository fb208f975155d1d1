#include "spare/kit/Flights.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

FIELDS_OF(BezierFlyCom, Component, autoDestroy)
FIELDS_OF(CoinEffCom, Component)

// ---------------------------------------------------------------- flights on a curve
static Vector3 OnUnitSphere() {
    Random& random = Random::Shared();
    float height = random.Range(-1.0f, 1.0f), angle = random.Range(0.0f, 2 * Math::Pi), radius = std::sqrt(1 - height * height);
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

void BezierFlyCom::WorldFlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive) {
    isLocalposition = false;
    FlyTo(delay, pos, sec, stopDis, is2D, std::move(onArrive));
}
void BezierFlyCom::LocalFlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive) {
    isLocalposition = true;
    FlyTo(delay, pos, sec, stopDis, is2D, std::move(onArrive));
}

void BezierFlyCom::FlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive) {
    Vector3 start = Place(), way = pos - start;
    if (is2D) way.z = 0;
    Vector3 aside = is2D ? Vector3(Random::Shared().InsideUnitCircle(), 0) : OnUnitSphere();
    Vector3 middle = (start + pos) / 2.0f + aside * (glm::length(way) / 3);
    if (is2D) middle.z = 0;
    bezier.emplace(start, pos, middle, sec);
    targetPos = pos;
    delaySec = delay;
    stopDistance = stopDis;
    arriveCallback = std::move(onArrive);
    startTime = Clock::Now();
}

void BezierFlyCom::Reset() {
    targetPos = {0, 0, 0};
    bezier.reset();
    arriveCallback = {};
    startTime = 0;
    isLocalposition = autoDestroy = true;
    stopDistance = delaySec = 0;
}

void BezierFlyCom::Update() {
    constexpr float Left = 0.7f, Pace = 60;  // Left: remaining share of the distance to the curve after 1/Pace seconds
    float passed = float(Clock::Now() - startTime) - delaySec;
    if (!bezier || passed <= 0) return;
    Put(glm::mix(bezier->GetPointAt(passed), Place(), std::pow(Left, Clock::Delta() * Pace)));
    if (glm::distance(Place(), targetPos) >= stopDistance) return;
    Put(targetPos);
    bezier.reset();
    arriveCallback(Object());
    if (autoDestroy) Object()->Destroy();
    else Destroy();
}

// ---------------------------------------------------------------- bursts
void CoinEffCom::BoomAndFlyTo(const std::vector<GameObject*>& coins, float r, float /*spd*/, Callback<void()> cb) {
    auto left = std::make_shared<size_t>(coins.size());
    for (GameObject* coin : coins)
        coin->GetOrAdd<CoinEffCom>()->Boom(r, {NoOwner, [left, cb] {
            if (--*left == 0) cb();
        }});
}

void CoinEffCom::Boom(float r, Callback<void()> done) {
    t1.Kill();
    t2.Kill();
    Vector3 place = Object()->LocalPosition() + Vector3(Random::Shared().InsideUnitCircle() * r, 0);
    t1 = Tweens::LocalMove(Object(), place, 0.3f).SetUnscaled().OnComplete({this, [this, done] { FadeAway(done); }});
}

void CoinEffCom::FadeAway(Callback<void()> done) {
    Image* face = Object()->ChildCount() ? Object()->Child(0)->Get<Image>() : nullptr;
    if (!face) return done();
    t2 = Tweens::Fade(face, 0.1f, 0.2f).SetDelay(Random::Shared().Range(0.0f, 0.5f)).SetUnscaled().OnComplete(std::move(done));
}

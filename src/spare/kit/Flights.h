#pragma once
// Coins and other small things that fly on a random curve, or burst apart.
#include <optional>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/tween/Tween.h"
#include "spare/geometry/Bezier.h"

// Follows a point that moves along a random curve, and destroys itself on arrival. With a stop distance of 0 it never arrives.
class BezierFlyCom : public Component {
    REFLECTED
public:
    bool autoDestroy = true;  // destroys the whole object; else only this component
    // is2D: the curve stays at z = 0 if it starts and ends there.
    void WorldFlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive = {});
    void LocalFlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive = {});
    void Reset();
    void Update() override;

private:
    void FlyTo(float delay, Vector3 pos, float sec, float stopDis, bool is2D, Callback<void(GameObject*)> onArrive);
    Vector3 Place() const { return isLocalposition ? Object()->LocalPosition() : Object()->Position(); }
    void Put(Vector3 place) {
        if (isLocalposition) Object()->SetLocalPosition(place);
        else Object()->SetPosition(place);
    }
    Vector3 targetPos{0, 0, 0};
    std::optional<Bezier> bezier;
    double startTime = 0;
    bool isLocalposition = true;
    float stopDistance = 0, delaySec = 0;
    Callback<void(GameObject*)> arriveCallback;
};

class CoinEffCom : public Component {
    REFLECTED
public:
    // Each coin moves to a random position at most `r` away, where its first child fades to 10%. `cb` runs once, after the last coin has
    // faded; without any coins it never runs. `spd` is ignored.
    static void BoomAndFlyTo(const std::vector<GameObject*>& coins, float r, float spd, Callback<void()> cb);

private:
    void Boom(float r, Callback<void()> done);
    void FadeAway(Callback<void()> done);
    Tween t1, t2;
};

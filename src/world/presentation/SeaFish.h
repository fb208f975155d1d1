#pragma once
// Fish near the surface, as decoration. Every 30 to 50 seconds a few come up, swim from point to point and dive. A tap on the water scares
// those near it.
#include "engine/physics/Collider.h"
#include "engine/tween/Tween.h"

class EventArgs;

class RandomFastMoveItemCom : public Component, public IOnClickPoint {
    REFLECTED
public:
    void Init(const std::vector<Vector3>& workerArea);  // it swims in the rectangle around these points
    void MoveArea();                                    // swims to a random point; the last point is below the surface
    void OnClick(Vector3 pos) override;                 // flees from this point

private:
    void Dive();
    void Swim(Vector3 goal, float delay, Callback<void()> onArrival);
    Vector3 RandomPosition(float height) const;
    Vector2 min_{0, 0}, max_{0, 0};
    float posY = 0, speed = 1;
    int CurMoveTime = 0, MaxMoveTime = 10;
};

class RandomFastMove : public Component, public IOnClickPoint {
    REFLECTED
public:
    void Start() override;
    void Update() override;
    void OnClick(Vector3 pos) override;
    const std::vector<Ref<RandomFastMoveItemCom>>& Items() const { return items; }

private:
    void Release();
    void OnSeaFishMoveEnd(const EventArgs& args);
    std::vector<Ref<RandomFastMoveItemCom>> templates_, items;
    std::vector<Vector3> workerArea;  // four corners of each area
    float oneSecCheckGap = 60, lastOneSecCheckTime = 10, radius = 6;
};

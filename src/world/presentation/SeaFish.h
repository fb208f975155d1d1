#pragma once
// Fish that leap about in the water for the joy of it. A few rise every now and then, swim some legs and dive; a tap on the water
// scares those that are near.
#include "engine/physics/Collider.h"
#include "engine/tween/Tween.h"

class EventArgs;

class RandomFastMoveItemCom : public Component, public IOnClickPoint {
    REFLECTED
public:
    void Init(const std::vector<Vector3>& workerArea);  // its corners
    void MoveArea();                                    // the next leg; the last one goes down
    void OnClick(Vector3 pos) override;                 // darts away from there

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
    std::vector<Vector3> workerArea;  // four corners for each area
    float oneSecCheckGap = 60, lastOneSecCheckTime = 10, radius = 6;
};

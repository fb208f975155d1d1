#pragma once
// The pearl that the park's cannon shoots at the sea monster.
#include "engine/scene/Object.h"

class Particles;

class LegoCannonBulletCom : public Component {
    REFLECTED
public:
    static constexpr float FlyTime = 0.55f;
    void Awake() override;
    void Shoot(const GameObject& startPos);  // hits after FlyTime seconds
    void SetBulletOriginalPositionAndRotation(Vector3 position, const Quaternion& rotation);

private:
    void OnHit();
    Ref<GameObject> bulletPath, bullet;  // bulletPath has two points: above the lagoon, and at the monster
    Ref<Particles> particle;
    std::vector<Vector3> _movePath;
};

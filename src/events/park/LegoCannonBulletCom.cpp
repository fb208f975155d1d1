#include "events/park/LegoCannonBulletCom.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumVipMan.h"

FIELDS_OF(LegoCannonBulletCom, Component, bulletPath, bullet, particle)

void LegoCannonBulletCom::Awake() {
    _movePath = AquariumVipMan::PointsOf(*bulletPath);
    bullet->SetActive(false);
}

void LegoCannonBulletCom::SetBulletOriginalPositionAndRotation(Vector3 position, const Quaternion& rotation) {
    bullet->SetPosition(position);
    bullet->SetRotation(rotation);
}

void LegoCannonBulletCom::Shoot(const GameObject& startPos) {
    SetBulletOriginalPositionAndRotation(startPos.Position(), startPos.Rotation());
    bullet->SetActive(true);
    std::vector<Vector3> way = _movePath;
    way.insert(way.begin(), startPos.Position());
    Tweens::Path(bullet.Get(), way, FlyTime, {.orientToPath = true}).SetEase(Ease::Linear).OnComplete({this, &LegoCannonBulletCom::OnHit});
}

void LegoCannonBulletCom::OnHit() {
    bullet->SetActive(false);
    particle->Object()->SetActive(true);
    particle->Play();
}

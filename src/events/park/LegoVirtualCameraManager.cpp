#include "events/park/LegoVirtualCameraManager.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldCamera.h"

FIELDS_OF(LegoVirtualCameraManager, Component, pieceCamera, diceCamera, artilleryCamera, artilleryBulletCamera, turntableCamera, randomCardsCamera, gachaMachineCamera)

void LegoVirtualCameraManager::Awake() {
    if (pieceCamera) pieceHeight_ = pieceCamera->Object()->Position().y;
}

// The camera moves with the token, but not up and down with its hops.
void LegoVirtualCameraManager::LateUpdate() {
    if (!IsOn(pieceCamera.Get())) return;
    GameObject* eye = pieceCamera->Object();
    Vector3 place = eye->Position();
    eye->SetPosition({place.x, pieceHeight_, place.z});
}

void LegoVirtualCameraManager::SetVirtualCameraState(WorldCamera* camera, bool state) {
    if (!camera || IsOn(camera) == state) return;
    camera->Object()->SetActive(state);
    onViewChanged();
}

void LegoVirtualCameraManager::SetPieceCameraState(bool state) {
    if (!pieceCamera) Log::Error("PieceCamera is null reference");
    SetVirtualCameraState(pieceCamera.Get(), state);
}

std::vector<WorldCamera*> LegoVirtualCameraManager::All() const {
    return {pieceCamera.Get(), diceCamera.Get(), artilleryCamera.Get(), artilleryBulletCamera.Get(), turntableCamera.Get(), randomCardsCamera.Get(), gachaMachineCamera.Get()};
}
void LegoVirtualCameraManager::SetAllOff() {
    for (WorldCamera* camera : All()) SetVirtualCameraState(camera, false);
}

bool LegoVirtualCameraManager::IsOn(const WorldCamera* camera) const { return camera && camera->Object()->ActiveSelf(); }
bool LegoVirtualCameraManager::IsAnyOn() const {
    return std::ranges::any_of(All(), [this](const WorldCamera* camera) { return IsOn(camera); });
}

bool LegoVirtualCameraManager::NeedCameraMove(const WorldCamera& targetCamera) const {
    constexpr float Near = 8;
    CameraView seen;
    return !WorldCamera::CurrentView(seen) || glm::distance(seen.position, targetCamera.Object()->Position()) > Near;
}

#pragma once
// The cameras of the park's board: one follows the token, the others show the dice and the corners. Of the cameras that are switched on,
// the one with the highest priority has the view. The view moves smoothly from one camera to the next.
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class WorldCamera;

class LegoVirtualCameraManager : public Component {
    REFLECTED
public:
    Signal<> onViewChanged;
    void Awake() override;
    void LateUpdate() override;
    void SetVirtualCameraState(WorldCamera* camera, bool state);
    void SetPieceCameraState(bool state);
    void SetDiceCameraState(bool state) { SetVirtualCameraState(diceCamera.Get(), state); }
    void SetArtilleryCameraState(bool state) { SetVirtualCameraState(artilleryCamera.Get(), state); }
    void SetArtilleryBulletCameraState(bool state) { SetVirtualCameraState(artilleryBulletCamera.Get(), state); }
    void SetTurntableCameraState(bool state) { SetVirtualCameraState(turntableCamera.Get(), state); }
    void SetRandomCardsCameraState(bool state) { SetVirtualCameraState(randomCardsCamera.Get(), state); }
    void SetGachaMachineCameraState(bool state) { SetVirtualCameraState(gachaMachineCamera.Get(), state); }
    void SetAllOff();  // returns to the player's own view

    WorldCamera* GetPieceCamera() const { return pieceCamera.Get(); }
    WorldCamera* GetDiceCamera() const { return diceCamera.Get(); }
    bool CheckCameraOrthographic(const WorldCamera* camera) const { return camera; }  // true unless null, because every WorldCamera is orthographic
    bool IsOn(const WorldCamera* camera) const;
    bool IsOnArtillery() const { return IsOn(artilleryCamera.Get()) || IsOn(artilleryBulletCamera.Get()); }
    bool IsAnyOn() const;
    bool NeedCameraMove(const WorldCamera& targetCamera) const;  // whether the current view is more than 8 units from `targetCamera`

private:
    std::vector<WorldCamera*> All() const;
    float pieceHeight_ = 0;  // height of the token's camera, which ignores the token's hops
    Ref<WorldCamera> pieceCamera, diceCamera, artilleryCamera, artilleryBulletCamera, turntableCamera, randomCardsCamera, gachaMachineCamera;
};

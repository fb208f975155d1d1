#pragma once
// The cameras of the park's board: one that goes with the piece, and one for each thing that happens. One that is switched on takes the view
// over, and gives it back when it is switched off; the picture glides from one to the other by itself.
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
    void SetAllOff();  // the player sees what he looked at before

    WorldCamera* GetPieceCamera() const { return pieceCamera.Get(); }
    WorldCamera* GetDiceCamera() const { return diceCamera.Get(); }
    bool CheckCameraOrthographic(const WorldCamera* camera) const { return camera; }  // every WorldCamera is orthographic
    bool IsOn(const WorldCamera* camera) const;
    bool IsOnArtillery() const { return IsOn(artilleryCamera.Get()) || IsOn(artilleryBulletCamera.Get()); }
    bool IsAnyOn() const;
    bool NeedCameraMove(const WorldCamera& targetCamera) const;  // what is seen now is somewhere else

private:
    std::vector<WorldCamera*> All() const;
    float pieceHeight_ = 0;  // of its camera, whatever the piece does
    Ref<WorldCamera> pieceCamera, diceCamera, artilleryCamera, artilleryBulletCamera, turntableCamera, randomCardsCamera, gachaMachineCamera;
};

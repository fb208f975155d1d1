#pragma once
// The player's eye over a world. It looks down at a fixed angle, follows a finger and coasts on, stays within the scene's bounds, and
// goes where others send it. A tap goes to the thing in the world under it.
#include <optional>

#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"
#include "models/interfaces/IWorldCamera.h"

class CameraZoomController;

class CameraMovementController : public Component, public IWorldCamera {
    REFLECTED
public:
    static CameraMovementController* inst();  // of the loaded scene, or none

    // ---- of the loaded scene; without a camera nothing happens
    static void MoveTo(Vector3 point);  // soon shows it above the middle
    // In: to this zoom factor, and fingers don't move the camera any more. Out: to the usual one, and they do again.
    static void ZoomCtr(bool isZoomIn, float size, float duration);
    static void ChangeHideZoom(bool isHidden, float sec);  // a panel hides the world after so many seconds; false: it is gone

    // ---- for who has it
    CameraZoomController& Zoom() const { return *zoom_; }
    Vector3 Ground() const;  // what lies in the middle of the picture
    struct View {
        Vector3 ground;
        float zoom;
    };
    View HomeView() const;  // what he looks at; while a panel shows something and on the way back, what he looked at before
    Vector3 InwardTarget(Vector3 point) const;      // what to look at to see it with less of the sea around
    void MoveTween(Vector3 target, float seconds);  // brings it to the middle
    void FocusOnWorldPointAnimated(Vector3 worldPoint, float duration, Callback<void()> onFinished = {});
    // Goes with it until it is unlocked, also out of the bounds, and shows it, or a point beside it, so far above the middle.
    void LockOnElement(GameObject* element, float below = 8, Vector3 beside = {0, 0, 0});
    void Lock() { isLocked_ = true; }  // fingers don't move it until it is unlocked
    void Unlock() { lockedOn_.Clear(), isLocked_ = false; }
    void SetControl(bool on);  // whether fingers pan, zoom and tap
    bool GetCanControl() const;
    void RepositionCamera();      // into the bounds
    Vector3 GroundAt(Vector2 pixels) const;     // the ground that lies there
    void Keep(Vector3 ground, Vector2 pixels);  // there, as far as the bounds allow; a swipe goes on from it

    // ---- the bounds of its own place, and ways within them
    void RefreshBounds(Vector3& lowerBound, Vector3& upperBound) const;
    bool IsValidPosition(bool testX, bool testY) const;  // within them, not on the edge; y: the ground's other axis
    // To the place nearest to the optimum, in this direction from it, that is valid.
    void IteratePosition(Vector3 optimum, Vector3 direction, bool testX, bool testY);
    void ApplyMovement(Vector2 delta);  // glides there as a swipe of this length in metres leads it, and coasts on

    // ---- for panels
    void FocusOn(Vector3 point, float coveredBelow) override;
    void Follow(GameObject& moving, float coveredBelow) override;
    void Release() override;
    void Stay() override;
    void StepBack(bool away) override;
    void GoTo(Vector3 point) override { home_.reset(), MoveTo(point); }

    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void BeginPlay();
    void RememberHarbour();
    Vector3 CameraPositionOver(Vector3 ground) const;     // where the camera looks at it from
    Vector3 ClampToBounds(Vector3 position) const;
    Vector3 ClampToBounds(Vector3 position, float size) const;  // once it shows so much
    void GlideTo(Vector3 position, float seconds);
    void StepTo(Vector3 position, float delta, float pace);
    void Place(Vector3 position);
    Vector3 ComeClose(float coveredBelow);   // begins it; how far from the thing the middle has to lie
    bool HearsFingers() const;
    void OnTouch();
    void OnDrag(Vector2 position, Vector2 way);
    void OnTap(Vector2 pixels);

    Vector4 bounds_{-1000, -1000, 1000, 1000};  // of its own place: least x and z, greatest x and z
    Vector2 bay_{-1000, 1000};                  // water that the place bends around: all of less x and more z than this
    float aside_ = 1000;                        // how far it may leave its way straight up and down: places are narrow, or end in a corner there
    Vector4 whole_{0, 0, 0, 0};                 // the place's middle, and the size that shows all of it in a wide window
    Vector2 close_{0.05f, 1.5f};                // the zoom factor at which panels show a thing of this place, and half its height
    float rest_ = 0;                            // the size at which the first look around ends; 0: it stays as it begins
    Ref<CameraZoomController> zoom_;
    bool isLocked_ = false, wasFlying_ = false;  // until the last finger came
    enum class Pan { None, Swipe, AutoMove } pan_ = Pan::None;
    Vector3 target_{0, 0, 0}, speed_{0, 0, 0};  // where a swipe leads, and what it leaves behind
    Ref<GameObject> lockedOn_;
    Vector3 lockOffset_{0, 0, 0};
    // Where the view was before it came close to something, until it is there again or others send it elsewhere.
    std::optional<Vector3> home_;
    std::optional<float> homeZoom_;
    bool isHeld_ = false;
    Tween move_, moveHome_, zoomHome_;
};

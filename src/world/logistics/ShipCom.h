#pragma once
// The fishing ship of a wharf. It sails out, stops once to fish, returns to its berth and reports its catch; three seconds later it leaves
// again. Its speed depends on the WharfModel and on buffs. In the harbour, its look depends on its load level.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"

class EventArgs;
class FishingNetCom;
class Follower;
class Particles;
class Spline;
class WharfModel;
class WorkerBaseCom;
enum class WharfIndex : int;
struct ResidentBubbleInfo;
struct TimeCounterBubbleInfo;

class ShipCom : public Component, public IOnClick {
    REFLECTED
public:
    ShipCom();
    ~ShipCom() override;
    static constexpr float BerthTime = 3;
    static constexpr float ParkingPace = 0.8f;  // share of its speed at sea
    static constexpr int FarSpeedLv = 15;       // from this speed level on the ship takes the longer route
    static int GetJumpTimes(int currentFish);  // number of fish that are shown for a catch
    static float FishingTime(int currentFish, int look);  // seconds; `look` is from 1 to 3
    // Vector from stern to bow. `at`: metres from the beginning of the parking route; a negative value is a position on the route out.
    static Vector3 Keel(const Spline& out, const Spline& parking, float at);

    // Has an effect only once, and only if the wharf is unlocked. Ships with a high speed level take the longer route.
    void Init(WharfModel* wharf, Spline* route, Spline* longRoute, Spline* parking);
    void OnShipEvlo(int index);  // shows the look with this index, from 0
    void SetWharfModel(WharfModel* wharf);
    WharfModel* wharfModel() const { return wharf_.Get(); }
    WharfIndex ShipId() const;
    WorkerBaseCom* worker() const { return worker_.Get(); }
    GameObject* CameraFollowTrans() const;  // the point that the camera follows
    FishingNetCom* FishingNet() const;      // the net that the ship can tow
    void SetFishingNet(FishingNetCom* net);

    void Move();                        // starts a new trip from the berth, wherever the ship is
    void SetMoveSpeed(float value);     // for the current route only: SetOff() and Parking() read the wharf's speed again
    void RefreshFishCount();            // raises the catch to the wharf's current amount, which may have increased
    void ChangeWorkerPos(int index);    // moves the sailor to their post on the deck of this look
    GameObject* GetEffectTrans(int index) const;  // point where fish leave the water; null if this look has none

    void OnClick() override;
    void OnEnable() override;
    void Update() override;
    void LateUpdate() override;

private:
    static constexpr int Pieces = 5, Levels = 3;
    // ---- trip
    Routine StartMove();
    Routine Sail(bool isInTutorial);
    Routine Fishing();
    Routine FishAction();
    Routine AwaitCall();  // waits until the tutorial calls the ship
    void OnShipMove(const EventArgs& args);
    void SetOff();
    void StopFishing();
    void Parking();
    void SetPace();
    float SeaPace() const;  // metres a second
    void Turn();
    // ---- looks
    void UpdateBuffInfo();
    void CheckUnlockManager();
    void CheckLv1ManagerChange(bool isHired);
    void CheckLv2ManagerChange(bool isHired);
    void FitDeck();
    void OpenDeck(bool open);
    void ShowCatch(int count);
    GameObject* Splash();  // shows a splash; returns the object at its position, or null
    void Leap(int piece);
    void Work();
    void EndWork();
    void ShipShake();
    void ShowFishingTime(float seconds);
    Routine ShowCatchBubble();
    void Pose(int phase);
    GameObject* Look() const;

    Ref<WharfModel> wharf_;
    Ref<WorkerBaseCom> worker_;
    Ref<Follower> ride_;
    Ref<FishingNetCom> fishingNet_;
    Ref<Spline> route_, longRoute_, parking_;
    Ref<GameObject> lids_[2], pieces_[Pieces], net_, gear_, foam_;  // parts of the current look
    Ref<Particles> rush_, wake_;
    Vector3 open_[2];                                 // angles of the open lids
    Tween bob_;  // runs while the ship fishes
    Sequence work_;  // movement of the gear: the winch or the boom
    Routine haul_;
    std::unique_ptr<TimeCounterBubbleInfo> stop_;  // bubble above the ship: time left for fishing
    std::unique_ptr<ResidentBubbleInfo> catch_;    // bubble above the ship: the catch
    float fishingPlace_ = 0, moveSpeed_ = 0;
    struct Glide {
        float seconds = 0, first = 1, last = 1, mean = 1;  // first, last, mean: speed factors during these seconds; then `last` stays
        float past = 0;
        float Pace() const;
    } glide_;  // changes the speed smoothly when the ship starts or stops
    int caught_ = 0, shown_ = 0, level_ = 0;
    bool isFishing_ = false, isCalled_ = false;
};

#pragma once
// The fishing ship of a wharf. It sails out, stops once to fish, comes back to its berth and tells what it has caught; three seconds
// later it is off again. Its looks follow its load level, its pace the wharf's and the buffs.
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
    static constexpr float ParkingPace = 0.8f;  // of its speed at sea
    static constexpr int FarSpeedLv = 15;       // from this speed level on it takes the longer way
    static int GetJumpTimes(int currentFish);  // how many fish are shown for a catch
    static float FishingTime(int currentFish, int look);  // looks from 1 to 3
    // From stern to bow, so many metres past the beginning of the way to its berth; before that, negative, it comes in on the way out.
    static Vector3 Keel(const Spline& out, const Spline& parking, float at);

    // Does nothing while the wharf is locked, and only once. A fast ship takes the longer way.
    void Init(WharfModel* wharf, Spline* way, Spline* longWay, Spline* parking);
    void OnShipEvlo(int index);  // the looks of a level, from 0
    void SetWharfModel(WharfModel* wharf);
    WharfModel* wharfModel() const { return wharf_.Get(); }
    WharfIndex ShipId() const;
    WorkerBaseCom* worker() const { return worker_.Get(); }
    GameObject* CameraFollowTrans() const;  // what the camera follows
    FishingNetCom* FishingNet() const;      // that it can tow
    void SetFishingNet(FishingNetCom* net);

    void Move();                        // off it goes, wherever it was
    void SetMoveSpeed(float value);     // for this leg of its voyage; the next one asks the wharf again
    void RefreshFishCount();            // it may have grown while it was out
    void ChangeWorkerPos(int index);    // his post on the deck of that look
    GameObject* GetEffectTrans(int index) const;  // where fish leave the water beside that look; or none

    void OnClick() override;
    void OnEnable() override;
    void Update() override;
    void LateUpdate() override;

private:
    static constexpr int Pieces = 5, Levels = 3;
    // ---- a voyage
    Routine StartMove();
    Routine Sail(bool isLed);
    Routine Fishing();
    Routine FishAction();
    Routine BeCalled();  // by the tutorial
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
    GameObject* Splash();  // and where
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
    Ref<GameObject> lids_[2], pieces_[Pieces], net_, gear_, foam_;  // parts of its look
    Ref<Particles> rush_, wake_;
    Vector3 open_[2];                                 // how the lids stand then
    Tween bob_;  // while it fishes
    Sequence work_;  // of its gear: the winch, or the boom
    Routine haul_;
    std::unique_ptr<TimeCounterBubbleInfo> stop_;  // over it: how long it fishes
    std::unique_ptr<ResidentBubbleInfo> catch_;    // and what it has then
    float fishingPlace_ = 0, moveSpeed_ = 0;
    struct Glide {
        float seconds = 0, first = 1, last = 1, mean = 1;  // its pace then, as a share of the full one
        float past = 0;
        float Pace() const;
    } glide_;  // it gathers way and slows down as ships do, and still arrives at its time
    int caught_ = 0, shown_ = 0, level_ = 0;
    bool isFishing_ = false, isCalled_ = false;
};

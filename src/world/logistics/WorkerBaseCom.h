#pragma once
// The body of everybody who works in the world: it walks where it is sent, turns, carries, and dozes off when it waits for long.
// What it does next is up to its states; they end, and whatever they wait for, when the world is left.
#include "core/BaseFSMCom.h"

class CasesCom;
class NavAgent;
class PlayerAnimCom;
class ProcessingMachineCom;

class WorkerBaseCom : public BaseFSMCom {
    REFLECTED
public:
    using AfterCb = Callback<void()>;

    // ---- set-up: the machine first, if it works at one
    void SetProcessingMachine(ProcessingMachineCom* machine);
    ProcessingMachineCom* GetProcessingMachine() const { return machine_.Get(); }
    virtual void Init(int index);
    int workerIndex() const { return index_; }
    // Where it waits; at first where it stood at Init.
    virtual Vector3 defaultPos() const { return home_; }
    virtual void SetDefaultPos(Vector3 value) { home_ = value; }

    // ---- ways. Who can't come any nearer has arrived, so nobody stands still for ever.
    // Each leg ends with OnMoveCompelete, then with its own callback; that of a leg which another one replaces is dropped.
    void WalkTo(Vector3 destination, AfterCb after = {});
    Routine Walk(Vector3 destination);          // the same, to wait for
    Routine Turn(float angle, float seconds);   // within what it stands in
    void Stop();                                // where it is; nobody is told
    void Hurry(float haste);                    // on its way: 1 as usual, 0 stands still until then
    // Straight through a door; one that is painted on its wall opens if a DoorwayCom stands there.
    Routine ComeOut(Vector3 inside);  // to where it stands
    Routine GoIn(Vector3 door, Vector3 inside);  // from wherever it is
    Signal<>& OnMoveCompelete() { return arrived_; }
    bool IsStopped() const { return !leg_.IsRunning(); }
    float WalkSpeed() const { return walkSpeed_; }
    void SetWalkSpeed(float factor);            // times its agent's own pace
    void SetPosePace(float factor);             // of what it does on the spot; without one, that of its walk
    NavAgent* GetAgent() const { return legs_.Get(); }

    // ---- hands
    void CarryOn();
    void CarryOff();
    void AddCasesImmediate(CasesCom* cases, AfterCb after = {});  // takes it; called back when it holds it
    void AddCases(CasesCom* cases, AfterCb after = {});  // the same without haste: he stands still with it for a moment first
    void AddGoToHand(GameObject* go, Vector3 angles, Vector3 add);  // the next one lies that much further
    void RemoveGoByHand();                                        // those go back to their pools
    void SetGoDown();                                             // the same, but first they hop onto the board before him
    void LaterResetMachineData(float time);                       // the same after so long, and then he stands idle
    static constexpr float GrabTime = 0.1f;

    // ---- looks
    PlayerAnimCom* GetAnim() const { return anim_.Get(); }
    void ChangeCurrentCharacter(const std::string& model);  // "worker_r2_m", "manager_carry"
    static std::string CrewModel(int room, bool isMale);  // the village's dress alike
    void ShowManagerEffect();
    // Plays a pose so many times, once at least, and then stands idle if asked to.
    Routine TriggerAnim(std::string pose, int loops, bool autoIdle);
    // Repeats a clip with a tool in the hand, so that whole rounds fill these seconds; it goes on until StopWork.
    void ShowWork(const std::string& clip, const std::string& tool, float seconds);
    void StopWork();
    void HoldTool(const std::string& tool, bool isLeft = false);  // beside his work; none empties that hand
    // Whoever waits longer than that dozes, stretches or twists, again and again until something happens.
    void BeginWaiting(float patience);
    void EndWaiting();
    void ChangeDozeItemSpeed(float v);  // of the bubble over a sleeper

    // ---- states
    void ChangeIdleState();
    virtual void ChangeGetItemState();  // takes what its machine needs off the belt
    void ChangePutItemState(CasesCom* cases);  // brings what its machine has made to the belt
    CasesCom* tutorialCasesCom() const { return shownCase_.Get(); }  // what a new player is shown

    void Awake() override;
    void Update() override;

protected:
    friend class PutItemState;
    Ref<GameObject> hand_;
    Ref<CasesCom> shownCase_;
    bool canMove_ = true;

private:
    void OnSceneChange();
    Routine Go(Vector3 destination, AfterCb after);
    Routine PassDoor(Vector3 place);
    void Rest();
    void KeepPace();
    void StepAtPace();
    Routine Repeat(std::string pose, int loops, bool autoIdle);
    Routine Wait(float patience);
    void StandStill(float seconds, AfterCb after);
    Routine ResetLater(float time);
    Ref<ProcessingMachineCom> machine_;
    Ref<NavAgent> legs_;
    Ref<PlayerAnimCom> anim_;
    Signal<> arrived_;
    Routine leg_, waiting_, pose_, reset_;
    Vector3 home_{0, 0, 0}, handOffset_{0, 0, 0};
    std::vector<Ref<GameObject>> inHand_;
    std::string tool_, leftTool_;
    float walkSpeed_ = 1, posePace_ = 0, pace_ = 0, haste_ = 1;
    float stepped_ = 1;  // the progress for which his steps were last timed
    bool isAtWork_ = false, isHeldUp_ = false;
    int index_ = 0;
};

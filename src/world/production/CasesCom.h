#pragma once
// A crate of one seafood at one stage, with one or more boxes in it. It rides on belts, is carried and piled up, pays for taps, and
// knows what becomes of it at a belt's end. The crate factory (ResourcesManager) makes and takes back all crates.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/physics/Collider.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"

class EmptyCasesCom;
class EventArgs;
struct IBelt;

class CasesCom : public Component, public IOnClick {
    REFLECTED
public:
    using AfterCB = Callback<void()>;

    // ---- what it is
    void InitData(SeafoodType seafood, ProcessType process, bool isCovered);
    virtual SeafoodType GetSeafoodType() const { return seafoodType_; }
    virtual ProcessType GetProcessType() const { return processType_; }
    virtual bool IsSpecialCases() const { return false; }  // the treasure crate
    bool IsCovered() const { return isCovered_; }
    int CasesCount() const { return caseCount_; }  // boxes in it; all but raw crates show them
    void SetCasesCount(int value);
    void RefreshCasesCount(int value);
    const BigInteger& CasePrice() const { return casePrice_; }  // of one box
    void SetCasesPrice(BigInteger value) { casePrice_ = std::move(value); }
    virtual BigInteger GetCasePrice();  // with the selling manager's bonus
    void ChangeToCases(SeafoodType seafood, ProcessType process, bool changeCount);
    void SetIsExhibit(bool index);  // stands in a shop: takes no taps
    bool GetIsExhibit() const { return isExhibit_; }

    // ---- its look
    void AddTrans(GameObject* model);
    void CleanTrans();
    std::vector<GameObject*> Boxes() const;  // from below
    void ShrimpChange();
    void AddMachineSpeedEvolEvents();  // covered crates follow their line's highest stage

    // ---- on belts
    EmptyCasesCom* PosTrans() const { return slot_.Get(); }  // its slot
    void SetPosTrans(EmptyCasesCom* slot);  // its slot does it
    bool IsEndBelt() const { return isEndBelt_; }
    void SetIsEndBelt(bool value) { isEndBelt_ = value; }
    // Looks for a free slot that passes this place, for as long as it takes.
    static constexpr float RetryDelay = 0.4f;  // seconds, while its place is taken
    virtual void WaitEnterBelt(IBelt* belt, float enterPos, bool isEndBelt, float moveTime, bool randomPos, AfterCB finishCB = {});
    virtual void OnReachEnd();

    // ---- moves within what carries it. A turn of (0, 0, 0) leaves it as it is turned.
    void MoveTo(Vector3 pos, AfterCB after) { MoveTo(pos, Vector3(0), std::move(after)); }
    void MoveTo(Vector3 pos, float time, AfterCB after) { MoveTo(pos, Vector3(0), time, std::move(after)); }
    void MoveTo(Vector3 pos, Vector3 qua, AfterCB after) { MoveTo(pos, qua, 0.2f, std::move(after)); }
    void MoveTo(Vector3 pos, Vector3 qua, float moveTime, AfterCB after) { MoveTo(pos, qua, moveTime, moveTime, std::move(after)); }
    virtual void MoveTo(Vector3 pos, Vector3 qua, float moveTime, float quaTime, AfterCB after);
    void MoveToImmediate(Vector3 pos, Vector3 qua, AfterCB after);
    void TurnTo(Vector3 angles, float time);  // beside a move

    // ---- taps
    void SetClickTimes(int value, bool isFloor);
    int GetClickTimes() const { return leftClickTimes_; }
    bool IsFloor() const { return isFloor_; }  // pays the low rate
    void OnClick() override;

    // ---- opened by taps. A bubble over it counts them and tells when they were enough; then it is a stage further.
    void ClickFish();
    bool Clicked() const { return isClicked_; }  // it listens to that bubble
    void AddEvents();
    void RemoveEvents();

    void ToReset();    // as it came, free of whatever held it
    void ToRelease();  // ask the crate factory instead
    void ShrinkAway(AfterCB gone = {});  // and goes back to the crate factory
    void OnDestroy() override;

protected:
    virtual void Init();
    virtual void OnChangeCasesCount(int value);
    virtual float BoxHeight(int box) const { return 0.5f * float(box) - 0.1f; }  // of those above the first
    virtual void OnMachineSpeedEvol(const EventArgs& args);
    virtual void OnOpened();
    virtual bool IsStored() const;  // at the end belt's end; what isn't is sold
    virtual bool RideIn(AfterCB after);  // to the warehouse, out of sight; false: its heaps lie in the open, right here
    virtual void OnStored();             // it has arrived there
    void LeaveSlot();  // and whatever carries it
    virtual void UpdateTap();
    void GoOverEnd(bool isShortBelt, AfterCB after);  // to where sold crates leave; the starter harbour's second belt ends earlier

    SeafoodType seafoodType_ = SeafoodType::Salmon;
    ProcessType processType_ = ProcessType::Raw;
    bool isCovered_ = false, isEndBelt_ = false, canClick_ = false;

private:
    static constexpr int MaxBoxes = 8;  // shown
    Routine LookForSlot(Ref<IBelt> belt, float enterPos, bool isEndBelt, float moveTime, bool randomPos, AfterCB finishCB);
    void ToWarehouse();
    void Store(bool isSeen);
    void Sell();
    void FallOff();
    void Earn(const BigInteger& amount, Vector3 place);
    void OnDestroyFishBubble(const EventArgs& args);
    Ref<EmptyCasesCom> slot_;
    BigInteger casePrice_;
    int caseCount_ = 1, leftClickTimes_ = 0;
    bool isFloor_ = false, isExhibit_ = false, followsMachines_ = false, isClicked_ = false;
    Vector3 defaultRotation_{0, 0, 0};
    Ref<GameObject> tapEffect_;
    Tween move_, turn_;
    Routine search_;
};

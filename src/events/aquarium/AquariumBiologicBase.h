#pragma once
// The animals in the halls. All wander between their points and differ by a row of a table; starfish and conches stay where they are. Penguins
// do tricks, seals and walruses hop between ice and water.
#include "core/Kinds.h"
#include "events/shared/NetFishBaseCom.h"

class ClipPlayer;

class AquariumBiologicBase : public NetFishBaseCom {
    REFLECTED
public:
    struct Kind;
    static void Settle(GameObject& animal);  // gives it the life that its name says

    void Awake() override;
    void OnEnable() override;
    float MoveSpeed() override;
    float GetRotateTime() override;
    Ease GetEaseType() override;
    void PlayMoveAnimation() override;
    void StopMoveAnimation() override;
    int GetAquariumBiologicalType() override;

protected:
    std::vector<Vector3> Points(const char* name) const;  // children whose names begin like that, in the world
    float PlayAnimation(const std::string& clip);         // its seconds
    void QueueAnimation(const std::string& clip);
    void BeBusy(float seconds);

private:
    const Kind* kind_ = nullptr;
    Ref<ClipPlayer> animation_;
    std::vector<Vector3> home_;
};

class PenguinCom : public AquariumBiologicBase {
    REFLECTED
public:
    Actions GetExtraActions() override;
    void ClapHands() { Do(3); }
    void Knotty() { Do(4); }  // on its belly
    void LookAround() { Do(5); }

private:
    void RandomAction();
    void Do(int trick);
};

class SealCom : public AquariumBiologicBase {
    REFLECTED
public:
    enum class SealState { Land, Water };
    void Awake() override;
    void OnEnable() override;
    Vector3 GetTargetPosition() override;
    void PlayMoveAnimation() override;
    Actions GetExtraActions() override;

private:
    void ChangeSealState();
    std::vector<Vector3> land_, SpecialPositionVector3S, WaterPositionVector3S;  // special: at the shore, where it can change sides
    SealState CurrentState = SealState::Land;
    bool CanChangeState = false;
};

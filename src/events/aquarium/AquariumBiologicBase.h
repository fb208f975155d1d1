#pragma once
// An animal in a tank. It wanders between the points that are its children in the scene, with the speed and clips of its kind; starfish and
// conches stay still. Penguins do tricks, and seals and walruses change between land and water.
#include "core/Kinds.h"
#include "events/shared/NetFishBaseCom.h"

class ClipPlayer;

class AquariumBiologicBase : public NetFishBaseCom {
    REFLECTED
public:
    struct Kind;
    static void AddBehaviour(GameObject& animal);  // adds the component that matches the animal's name

    void Awake() override;
    void OnEnable() override;
    float MoveSpeed() override;
    float GetRotateTime() override;
    Ease GetEaseType() override;
    void PlayMoveAnimation() override;
    void StopMoveAnimation() override;
    int GetAquariumBiologicalType() override;

protected:
    std::vector<Vector3> Points(const char* name) const;  // world positions of the children whose names begin with `name`
    float PlayAnimation(const std::string& clip);         // returns the clip's length in seconds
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
    void Knotty() { Do(4); }  // bows until it falls on its belly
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
    // SpecialPositionVector3S has the points at the shore, where the animal can change between land and water.
    std::vector<Vector3> land_, SpecialPositionVector3S, WaterPositionVector3S;
    SealState CurrentState = SealState::Land;
    bool CanChangeState = false;
};

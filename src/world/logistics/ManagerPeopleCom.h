#pragma once
// A hired manager as he stands in the world: he plays at his post, walks to and fro or strolls about, and a tap on him opens his
// details. Until he is hired a grey figure may keep his place. On a worker or a sailor this only says who he is.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class ManagerModel;
class WorkerBaseCom;

class ManagerPeopleCom : public Component, public IOnClick {
    REFLECTED
public:
    std::string Name;
    int managerId = -1;

    void Awake() override;
    void Init(ManagerModel* manager);  // once
    // Where a stroller goes: within the first rectangle and outside the second. Least x and z, greatest x and z.
    void InitArea(Vector4 area) { area_ = area; }
    void InitLimitArea(Vector4 area) { limit_ = area; }
    void SetAreaMove();                                    // strolls; the starter harbour has no room for that
    void SetCanMove(bool canMove) { isWalker_ = canMove; }  // to and fro
    void SetCanShowAnim(bool canShow) { isStill_ = !canShow; }
    void SetMovingState(bool moving) { moving_ = moving; }  // somebody else moves him
    void OnClick() override;
    Routine ChristmasInitSellPlayer();  // no manager: the village's seller, who cries his wares beside a belt

private:
    void OnUnlockManager();
    bool IsAwaited() const;
    void ShowPlace();
    void TakeTaps(bool on);
    Routine Live();
    void Pose(int number);
    void ShowMood();
    Vector3 RandomAreaPoint() const;
    Ref<ManagerModel> manager_;
    Ref<WorkerBaseCom> worker_;
    Vector3 targetMovePoint_{0, 0, 0};  // a walker's way from his post
    Vector4 area_{0, 0, 0, 0}, limit_{0, 0, 0, 0};
    bool isWalker_ = false, isStroller_ = false, isStill_ = false, moving_ = false;
};

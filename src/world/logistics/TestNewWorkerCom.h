#pragma once
// Shows the figures below it one at a time, in each of their poses and with what belongs into their hands: D and A lead through the
// poses, R back to the first, C and Z through the figures. It stands in the scene Trials, which the game never loads.
#include "engine/scene/Object.h"

class Animator;
class PlayerAnimCom;

class TestNewWorkerCom : public Component {
    REFLECTED
public:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void OpenItem(int type);  // of this pose, and nothing else
    void HideItem();
    int Pose() const { return index; }
    int Skin() const { return skinIndex; }

private:
    void Show();
    Ref<Animator> anim;
    Ref<PlayerAnimCom> hands;  // of the figure that holds something
    std::string item;
    int playerIndex = 0, index = 0, skinIndex = 0;
};

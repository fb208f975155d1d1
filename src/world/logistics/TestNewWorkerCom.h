#pragma once
// Shows its child characters one at a time, in each of their poses, with the item that belongs to the pose. Keys: D and A for the next and the
// previous pose, R for the first pose, C and Z for the next and the previous character. It is in the scene Trials, which the game never loads.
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
    void OpenItem(int type);  // shows only the item of this pose
    void HideItem();
    int Pose() const { return index; }
    int Skin() const { return skinIndex; }

private:
    void Show();
    Ref<Animator> anim;
    Ref<PlayerAnimCom> hands;  // the PlayerAnimCom of the character that holds `item`
    std::string item;
    int playerIndex = 0, index = 0, skinIndex = 0;
};

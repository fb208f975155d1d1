#pragma once
// Components for texts that scroll because they are too long for their space, and for a text that is drawn from larger letters.
#include "engine/ui/Widget.h"

// Moves a text that is too long from its start to its end, jumps back and pauses. It checks the length after each change of the text; call
// Check() for a text that is there from the beginning. The children "Left" and "Right" mark the text's ends, targetLeft and targetRight
// those of the visible area.
class MarqueeMoveCom : public Component {
    REFLECTED
public:
    void Check();
    bool IsMoving() const { return isMove; }
    void Awake() override;
    void Update() override;

private:
    float MoveWidth() const;
    void PlaceAtStart();
    Routine Pause();
    Ref<Text> textCom;
    Ref<GameObject> targetLeft, targetRight, selfLeft, selfRight, area_;
    std::string lastTxt;
    float originSelfLestPos = 0;
    float moveSpeed = 0.1f, pauseTime = 1;  // world units a second; seconds
    bool isMove = false;
    Routine pause_;
};

// Centres a text that fits. Moves a longer one in steps of one unit.
class AutoMove : public Component {
    REFLECTED
public:
    void Update() override;

private:
    Ref<GameObject> target_, maskTarget_;
    float speed_ = 0.1f;  // seconds for each step of one unit
    bool isInit = false;
    float _time = -1, _waitTime = 2;
    float _curPos = 0, _tarPos = 0;
};

// Draws a text from larger letters at the same visible size, which is sharper. Call Record() before MakeHD().
class HDFontCom : public Component {
    REFLECTED
public:
    void Record();
    void MakeHD(float plus);
    void OnReset();
    float HDPlus = 1;  // factor by which the letters are larger

private:
    struct Child {
        Ref<GameObject> object;
        Vector3 scale, position;
    };
    float originSize = 0;
    Vector3 scale{1, 1, 1};
    Vector2 size_{1, 1};
    std::vector<Child> children_;
};

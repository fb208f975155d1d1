#pragma once
// Small components for trying things out. They stand in the scene Trials, which the game never loads.
#include "engine/scene/Object.h"
#include "engine/ui/Widget.h"

class Animator;

// Keys open things: 2 the loading panel, 3 a tip, 4 the offer of a video, 5 the debug panel.
class UITest : public Component {
    LISTED
public:
    static void Init();  // the debug panel
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
};

// Plays the clip of its model from the beginning, at a speed of its own.
class TestAnimationSpped : public Component {
    LISTED
public:
    void Start() override;

private:
    float speed = 1;
};

// The same text in two widgets, to compare how they set it from right to left.
class TestFixerVelmTests : public Component {
    LISTED
public:
    void Start() override;

private:
    Ref<Text> Test1, RTLText1;
    std::string StrTest1 = "اعداد (123) خداوندي", StrTest2 = "متن<English>ساده", StrTest3 = "اعداد فارسي 123 به همراه <color=red><size=100>بزرگان</size></color>.";
};

// Shows the figures below it one at a time, in each of their poses: D and A lead through the poses, R back to the first, C and Z through
// the figures.
class TestNewWorkerCom : public Component {
    LISTED
public:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    int Pose() const { return index; }
    int Skin() const { return skinIndex; }

private:
    void Show();
    Ref<Animator> anim;
    int playerIndex = 0, index = 0, skinIndex = 0;
};

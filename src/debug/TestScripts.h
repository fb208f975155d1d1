#pragma once
// Small components for trying things out. They stand in the scene Trials, which the game never loads.
#include "engine/scene/Object.h"
#include "engine/ui/Widget.h"

class VelmText;

// Letters only come while somebody asks for them.
void AskForKeys(bool on);

// Keys open things: 2 the loading panel, 3 a tip, 4 the offer of a video, 5 the debug panel.
class UITest : public Component {
    REFLECTED
public:
    static void Init();  // the debug panel
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
};

// Plays the clip of its model from the beginning, at a speed of its own.
class TestAnimationSpped : public Component {
    REFLECTED
public:
    void Start() override;

private:
    float speed = 1;
};

// Writes into the log, each frame, what is laid out anew and on which canvas. Pictures are no part of it: they are drawn in every frame.
class NewBehavIoUrScript : public Component {
    REFLECTED
public:
    void LateUpdate() override;
    static bool ObjectValidForUpdate(const Ref<GameObject>& element) { return bool(element); }
};

// The same text in two widgets, to compare how they set it from right to left while the language is Arabic.
class TestFixerVelmTests : public Component {
    REFLECTED
public:
    void Start() override;

private:
    Ref<VelmText> Test1;  // shapes it itself
    Ref<Text> RTLText1;   // leaves that to the layout
    std::string StrTest1 = "اعداد (123) خداوندي", StrTest2 = "متن<English>ساده", StrTest3 = "اعداد فارسي 123 به همراه <color=red><size=100>بزرگان</size></color>.";
};

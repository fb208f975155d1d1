#pragma once
// Bubbles with which people and things speak: what somebody wants, what a worker lacks, and the video over a treasure crate.
#include "core/TimeCounter.h"
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class EventArgs;
enum class EWorkerTopBubbleType;

// What a guest wants, or a ship has brought. It goes by itself.
class ResidentTopBubble : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Update() override;

private:
    Ref<Image> fishIcon_;
    Ref<GameObject> queueIcon_, falseIcon_;
    Ref<Text> num_;
    TimeCounter stays_{2, 0};
};

// A sentence of a worker or a cook, with a sign that leads to what he needs.
class DialogBubble : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Update() override;
    void Leave();

private:
    void OnDestroyBubble(const EventArgs& args);
    Ref<Text> content_;
    Ref<Image> jumpIcon_;
    Callback<void()> onTap_;
    TimeCounter stays_;
    bool isFirst_ = false;
};

// Over a treasure crate: its reward for a video.
class WorkerTopBubble : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Active(bool state);

private:
    void ShowReward();
    void OnReward();
    Ref<Button> button_;
    Ref<Image> icon_;
    Ref<Text> num_;
    EWorkerTopBubbleType type_{};
    BigInteger money_;
};

// How many taps a crate still needs until it is opened.
class FishTopBubble : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Click();

private:
    Ref<Text> text_;
    int clicks_ = 0, most_ = 0;
};

// Points out a place in the world for a moment; several hands take turns.
class HandBubble : public Component {
    LISTED
public:
    void Awake() override;
    void ShowFinger(Vector3 pos);

private:
    std::vector<Ref<GameObject>> hands_;
    int next_ = 0, most_ = 3;
};

// Over a building of the town that has earned something. A tap takes it.
class TownCoinBubble : public BubbleCom {
    LISTED
public:
    Callback<void()> endAction;  // after each tap
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Refresh();  // hides while there is nothing

private:
    void Take();
    Ref<Text> num_;
    int building_ = 0;
};

// What a field of the theme park's dice board brings, or how many gems a chest holds. Any touch hides it.
class LegoTokenDetailBubble : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;  // its SId is the kind of field; below 0: so many gems
    void Update() override;
    void LateUpdate() override;

private:
    Ref<GameObject> box_, pointer_;
    Ref<Text> content_;
    TimeCounter stays_{5, 0};
};

// Over the machine that is worth raising now. It stays until another one is better.
class MachineArrowBubble : public BubbleCom {
    LISTED
public:
    void Init(const BubbleInfo& info) override;  // with an Id of -1 there is none

private:
    Ref<GameObject> machine_;
};

// The percentage that a machine's leap brings: it rises over the machine and fades.
class UpGradePluginCom : public BubbleCom {
    LISTED
public:
    void Awake() override;
    void Show(const BubbleInfo& info, float value);

private:
    Routine Rise();
};

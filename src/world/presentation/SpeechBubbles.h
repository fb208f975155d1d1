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
    REFLECTED
public:
    void Init(const BubbleInfo& info) override;
    void Update() override;

private:
    Part<Image> fishIcon_{this, "Row/FishIcon"};
    Part<GameObject> queueIcon_{this, "Row/QueueIcon"};
    Part<GameObject> falseIcon_{this, "FalseIcon"};
    Part<Text> num_{this, "Row/Num"};
    TimeCounter stays_{2, 0};
};

// The sign of a worker, a porter or a cook, which leads to what he needs.
class DialogBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Update() override;
    void Leave();

private:
    void OnDestroyBubble(const EventArgs& args);
    Part<Image> jumpIcon_{this, "JumpIcon"};
    Callback<void()> onTap_;
    TimeCounter stays_;
    bool isFirst_ = false;
};

// Over a treasure crate: its reward for a video.
class WorkerTopBubble : public BubbleCom, public IPointerClick {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Active(bool state);
    void OnPointerClick(PointerEvent& e) override;

private:
    void ShowReward(bool isMore = false);
    void OnReward();
    Ref<Button> button_;
    Part<Image> icon_{this, "Icon"};
    Part<Text> num_{this, "Num"};
    EWorkerTopBubbleType type_{};
    BigInteger money_;
};

// How many taps a crate still needs until it is opened.
class FishTopBubble : public BubbleCom {
    REFLECTED
public:
    void Init(const BubbleInfo& info) override;
    void Click();

private:
    Part<Text> text_{this, "Text"};
    int clicks_ = 0, most_ = 0;
};

// Points out a place in the world for a moment; several hands take turns.
class HandBubble : public Component {
    REFLECTED
public:
    void Awake() override;
    void ShowFinger(Vector3 pos);

private:
    std::vector<Ref<GameObject>> hands_;
    int next_ = 0, most_ = 3;
};

// Over a building of the town that has earned something. A tap takes it.
class TownCoinBubble : public BubbleCom {
    REFLECTED
public:
    Callback<void()> endAction;  // after each tap
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Refresh();  // hides while there is nothing

private:
    void Take();
    Part<Text> num_{this, "Root/Num"};
    int building_ = 0;
};

// What a field of the theme park's dice board brings, or how many gems a chest holds. Any touch hides it.
class LegoTokenDetailBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;  // its SId is the kind of field; below 0: so many gems
    void Update() override;
    void LateUpdate() override;

private:
    Part<GameObject> box_{this, "Box"};
    Part<GameObject> pointer_{this, "Box/Pointer"};
    Part<Text> content_{this, "Box/content"};
    TimeCounter stays_{5, 0};
    int shownIn_ = -1;
};

// Over the machine that is worth raising now. It stays until another one is better.
class MachineArrowBubble : public BubbleCom {
    REFLECTED
public:
    void Init(const BubbleInfo& info) override;  // with an Id of -1 there is none

private:
    Ref<GameObject> machine_;
};

// The percentage that a machine's leap brings: it rises over the machine and fades.
class UpGradePluginCom : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Show(const BubbleInfo& info, float value);

private:
    Routine Rise();
};

#pragma once
// Bubbles that tell the player something or wait for a tap, for example what somebody wants or what a worker lacks.
#include "core/TimeCounter.h"
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class EventArgs;
enum class EWorkerTopBubbleType;

// What a customer wants, what a ship has brought, or that the market's queue is full. It disappears after two seconds.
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
    TimeCounter timer_{2, 0};
};

// The sign of a worker who has a request. A tap opens a panel that explains the request.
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
    TimeCounter timer_;
    bool isFirst_ = false;
};

// The reward that a video brings, above a treasure crate.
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

// Counts down the taps that open a crate. A manager's skill can make each tap count for more.
class FishTopBubble : public BubbleCom {
    REFLECTED
public:
    void Init(const BubbleInfo& info) override;
    void Click();

private:
    Part<Text> text_{this, "Text"};
    int clicks_ = 0, most_ = 0;
};

// Shows a hand at a place in the world for a second. Several hands take turns.
class HandBubble : public Component {
    REFLECTED
public:
    void Awake() override;
    void ShowFinger(Vector3 pos);

private:
    std::vector<Ref<GameObject>> hands_;
    int next_ = 0, most_ = 3;
};

// The income above a building of the town. A tap collects it.
class TownCoinBubble : public BubbleCom {
    REFLECTED
public:
    Callback<void()> endAction;  // called after each tap
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void Refresh();  // updates the amount; hides the bubble if the amount is below 1

private:
    void Take();
    Part<Text> num_{this, "Root/Num"};
    int building_ = 0;
};

// What a square of the theme park's board gives, or how many gems the boss's chest holds. It disappears at the next touch or after five seconds.
class LegoTokenDetailBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;  // info.SId is the kind of square; below 0, its absolute value is a number of gems
    void Update() override;
    void LateUpdate() override;

private:
    Part<GameObject> box_{this, "Box"};
    Part<GameObject> pointer_{this, "Box/Pointer"};
    Part<Text> content_{this, "Box/content"};
    TimeCounter timer_{5, 0};
    int shownIn_ = -1;
};

// The arrow beside the machine with the highest income among those that the player can upgrade now. It is hidden while there is none.
class MachineArrowBubble : public BubbleCom {
    REFLECTED
public:
    void Init(const BubbleInfo& info) override;  // an info.Id of -1 hides the arrow

private:
    Ref<GameObject> machine_;
};

// The factor that multiplies a machine's income after a jump, in percent. It rises above the machine and fades.
class UpGradePluginCom : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Show(const BubbleInfo& info, float value);

private:
    Routine Rise();
};

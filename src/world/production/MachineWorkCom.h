#pragma once
// Shows a machine's cycle: food on the board before it that changes with the work, what the worker does and holds, what flies, and the
// machine's own clips. What was made lies on the board until the worker takes it. The rules don't wait for any of this.
#include "engine/anim/ClipPlayer.h"
#include "world/production/MachineLooks.h"

class CasesCom;
class Particles;
class WorkerBaseCom;

class MachineWorkCom : public Component {
    REFLECTED
public:
    struct Cycle {
        GameObject* look;  // the model that stands there now
        SeafoodType seafood;
        int appearanceLevel;
        float seconds;
        WorkerBaseCom* worker;
        CasesCom* made;    // shows shortly before the end
        bool isManager;
        float held = 0;  // seconds until the worker lays the catch on the board
    };
    void Begin(const Cycle& cycle);
    void End();  // also of one that is cut short

    // What the machine's clips tell of.
    void IceBreak();                  // the catch lies free
    void PlayFire();                  // one lick of flame
    void ChangeGlassColor(bool put);  // the oven's window glows, or is dark again

private:
    Routine Run(std::vector<WorkStep> steps, float held);
    void Show(const WorkStep& step, float seconds);
    void Lay(const std::string& state);
    void TakeDown(const char* tool);
    void Serve();
    Particles* Effect(const std::string& name, Vector3 place);
    Routine Puff(std::string effect, Vector3 place);  // for a moment
    Vector3 Board() const;

    Ref<GameObject> look_, food_, hung_;
    Ref<WorkerBaseCom> worker_;
    Ref<CasesCom> made_;
    Ref<Particles> flies_;
    Routine run_;
    std::string model_;  // of the catch on the board
    float seconds_ = 0;
};

// On each look of a machine: hands the events of its clips on.
class MachineAnimEventsCom : public Component, public IClipEvents {
    REFLECTED
public:
    void OnClipEvent(const std::string& event) override;
};

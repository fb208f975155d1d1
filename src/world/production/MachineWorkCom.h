#pragma once
// Shows a machine's cycle: food on the board that changes with the work, the worker's movements and tools, effects, and the machine's own
// clips. The finished crate is on the board until the worker takes it. Production and payment don't depend on any of this.
#include "engine/anim/ClipPlayer.h"
#include "world/production/MachineLooks.h"

class CasesCom;
class Particles;
class WorkerBaseCom;

class MachineWorkCom : public Component {
    REFLECTED
public:
    struct Cycle {
        GameObject* look;  // the machine's current model
        SeafoodType seafood;
        int appearanceLevel;
        float seconds;
        WorkerBaseCom* worker;
        CasesCom* made;    // the finished crate, which is shown shortly before the end
        bool isManager;
        float held = 0;  // seconds until the worker puts the catch on the board
    };
    void Begin(const Cycle& cycle);
    void End();  // can also be called before the cycle has ended

    // Called by events of the machine's clips.
    void IceBreak();                  // the ice around the catch breaks
    void PlayFire();                  // a short flame
    void ChangeGlassColor(bool put);  // true: the oven's window glows

private:
    Routine Run(std::vector<WorkStep> steps, float held);
    void Show(const WorkStep& step, float seconds);
    void ShowFood(const std::string& state);
    void TakeDown(const char* tool);
    void Serve();
    Particles* Effect(const std::string& name, Vector3 place);
    Routine Puff(std::string effect, Vector3 place);  // runs an effect for 0.4 seconds
    Vector3 Board() const;

    Ref<GameObject> look_, food_, hiddenTool_;
    Ref<WorkerBaseCom> worker_;
    Ref<CasesCom> made_;
    Ref<Particles> flies_;
    Routine run_;
    std::string model_;  // name of the model for the whole catch
    float seconds_ = 0;
};

// On each model of a machine: passes the events of its clips to the machine's MachineWorkCom.
class MachineAnimEventsCom : public Component, public IClipEvents {
    REFLECTED
public:
    void OnClipEvent(const std::string& event) override;
};

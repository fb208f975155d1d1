#pragma once
// Heaps that show their stock, and a machine that turns what it receives into output.
#include "spare/kit/AnimCom.h"

namespace VelmGames {

class ReceiverCom : public Component {
    REFLECTED
public:
    int currentCaseNum = 0;
    std::vector<Ref<GameObject>> cases;  // one is visible for each crate; Receive() leaves the last one hidden
    Ref<GameObject> receivePos;
    bool canReceive = true;
    void Start() override { Refresh(); }
    virtual void Receive(int num);
    virtual GameObject* GetReceivePos() { return receivePos.Get(); }
    virtual bool CanReceive() { return canReceive; }
    void Refresh();
};

class ProviderCom : public ReceiverCom {
    REFLECTED
public:
    int currentOccupyNum = 0;  // crates reserved by workers who are on their way
    Ref<GameObject> providePos;
    virtual bool CanTake(int num) { return CanTakeNum() >= num; }
    virtual void Occupy(int num) { currentOccupyNum += num; }
    virtual void TakeAway(int num);
    virtual GameObject* GetProvidePos() { return providePos.Get(); }
    int CanTakeNum() const { return currentCaseNum - currentOccupyNum; }
};

class BasePileCom : public ProviderCom {
    REFLECTED
};

class BaseMachineCom : public ReceiverCom {
    REFLECTED
public:
    Ref<BasePileCom> outPile;
    int caseNumPerAnim = 1;
    std::string workAnim = "work";
    void Start() override;
    void Update() override;
    void Receive(int num) override;  // each call makes the machine work once, whatever `num` is
    bool IsWorking() const { return isWorking; }
    bool IsFinished() const;

private:
    void Begin();
    void OnAnimEvt(const std::string& evt);
    Ref<ClipPlayer> anim;
    Ref<AnimCom> animCom;
    bool isWorking = false;
    float startTime = 0, duration = 0;
    int readyToMakePotatoNum = 0;
};

}  // namespace VelmGames

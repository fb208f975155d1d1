#pragma once
// Guests who stroll about the village. One comes out of each door, sees two of the sights and goes home; the taller the tree, the more
// of them.
#include "core/TimeCounter.h"
#include "world/logistics/WorkerBaseCom.h"

class ChristmasVisitorCom : public WorkerBaseCom {
    LISTED
public:
    bool IsFree() const { return !isOut_; }
    void SetOff(Vector3 door, std::vector<Vector3> sights);

private:
    struct ChristmasVisitorState;
    bool isOut_ = false;
};

class ChristmasVisitorManager : public Component {
    LISTED
public:
    void Update() override;

private:
    void SendOut();
    ChristmasVisitorCom* GetFreeWorker();
    std::vector<Ref<ChristmasVisitorCom>> visitors_;
    TimeCounter next_{33.5f, 0};
};

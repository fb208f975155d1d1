#pragma once
// Guests who stroll about the village. One comes out of each door, sees two of the sights and goes home; the taller the tree, the more
// of them.
#include "events/shared/VisitorManager.h"

class ChristmasVisitorManager : public Component, public IVisitorRegister {
    LISTED
public:
    VisitorCom* GetFreeWorker();     // anybody who is at home, or a new guest
    Vector3 GetVisitorData() const;  // any of the sights
    void Register(VisitorCom& visitor, int index) override;  // he is out
    void Unregister(VisitorCom& visitor) override;           // he is at home again
    void Update() override;

private:
    static float TimerReduce();
    void SendOut();
    std::vector<Ref<VisitorCom>> freeWorkerList_;
    TimeCounter workerTimer_{33.5f, 0};
};

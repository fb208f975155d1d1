#pragma once
// A porter of the warehouse. Managers and buffs make porters faster.
#include "world/logistics/PorterCom.h"

class WareHouseWorkerCom : public PorterCom {
    REFLECTED
public:
    void Init(int index) override;
    int CatachCases() const { return catachCases_; }  // boxes a trip
    void Update() override;

private:
    void OnAddCatchedBuff(const EventArgs& args);
    void UpdateCarry();
    void UpdateSpeed();
    Ref<GameObject> buffEffect_;
    float leftBuffTime_ = 0;
    int catachCases_ = 1;
};

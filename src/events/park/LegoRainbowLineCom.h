#pragma once
// A lane of the water slide with its rafts. If all rafts are in use, the next visitor gets a new one.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class Follower;
class LegoMachineBaseCom;
class LegoRainbowLineItemCom;
class Spline;
class VisitorCom;

class LegoRainbowLineCom : public Component {
    REFLECTED
public:
    void Init(LegoMachineBaseCom& slide, float visitorFallPos);  // `visitorFallPos`: distance along the lane at which the pool begins
    void AddVisitor(VisitorCom& visitor);
    void RemoveAllPlayingVisitor();  // all riders get off immediately
    int curPlayVisitor() const;      // number of riders
    LegoMachineBaseCom& Slide() const { return *slide_; }
    Spline& spline() const;
    float visitorFallPos() const { return visitorFallPos_; }

private:
    LegoRainbowLineItemCom& AddLineItem();
    std::vector<Ref<LegoRainbowLineItemCom>> items;
    Ref<LegoMachineBaseCom> slide_;
    float visitorFallPos_ = 0;
};

class LegoRainbowLineItemCom : public Component {
    REFLECTED
public:
    void Init(LegoRainbowLineCom& lineCom) { _lineCom = &lineCom; }
    bool isOnWork() const { return bool(_visitorCom); }
    void AddVisitor(VisitorCom& visitor);
    void RemoveVisitor();  // the rider gets off, wherever the raft is

private:
    Routine Ride();
    Routine Swim();
    Ref<LegoRainbowLineCom> _lineCom;
    Ref<VisitorCom> _visitorCom;
    Ref<Follower> _casesSplineCtrl;
};

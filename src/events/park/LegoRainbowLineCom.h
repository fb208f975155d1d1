#pragma once
// A lane of the water slide with its rafts. There are as many as ride at once.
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
    void Init(LegoMachineBaseCom& slide, float visitorFallPos);  // how far down the way the water is
    void AddVisitor(VisitorCom& visitor);
    void RemoveAllPlayingVisitor();  // at once
    int curPlayVisitor() const;      // who is on his way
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
    void RemoveVisitor();  // he gets off, wherever he is

private:
    Routine Ride();
    Routine Swim();
    Ref<LegoRainbowLineCom> _lineCom;
    Ref<VisitorCom> _visitorCom;
    Ref<Follower> _casesSplineCtrl;
};

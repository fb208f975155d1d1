#pragma once
// Unused. A step of a tutorial that the table GuideData describes: its text, its target and the target's size.
#include "data/tables/TradeRows.h"
#include "engine/scene/Object.h"

class GuideModel {
public:
    GuideModel(int id, GameObject* target, bool targetIsShow);  // throws std::out_of_range if the table has no such row
    void SetTarget(GameObject* target);

    int GuideId() const;
    int NextGuideId() const;
    int ShowType() const;
    const std::string& TargetStr() const;
    const std::string& Desc() const { return _descs; }
    GameObject* Target() const { return _target.Get(); }
    bool TargetIsShow() const { return _targetIsShow; }
    Vector3 FocusingSize() const { return _focusingSize; }
    Vector3 FocusingPos() const { return _target ? _target->Position() : Vector3(0); }
    bool IsAnyClick() const;  // the step has no target: any tap continues
    bool IsAutoNext() const;
    bool IsSavePoint() const;
    bool IsCompeleter() const;

private:
    GuideData _data;
    Vector3 _focusingSize{0, 0, 0};
    std::string _descs;
    Ref<GameObject> _target;
    bool _targetIsShow;
};

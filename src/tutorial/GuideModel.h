#pragma once
// One step of a guide that a table describes: what it says, what it points at, and how large that is.
#include "data/tables/TradeRows.h"
#include "engine/scene/Object.h"

class GuideModel {
public:
    GuideModel(int id, GameObject* target, bool targetIsShow);  // std::out_of_range when the table lacks it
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
    bool IsAnyClick() const;  // it points at nothing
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

#pragma once
// A step of a guide that stands in the table GuideData, joined with what it points at.
#include <string>

#include "engine/scene/Object.h"

struct GuideData;

class GuideModel {
public:
    GuideModel(int id, GameObject* target, bool targetIsShow);  // throws when the table has no such step
    void SetTarget(GameObject* target);

    int GuideId() const;
    const std::string& Desc() const { return descs_; }
    const Vector3& FocusingSize() const { return focusingSize_; }
    Vector3 FocusingPos() const { return target_ ? target_->Position() : Vector3(0); }
    bool IsAnyClick() const { return glm::dot(focusingSize_, focusingSize_) < 1e-10f; }
    bool IsAutoNext() const;
    bool IsSavePoint() const;
    bool IsCompleter() const;
    int NextGuideId() const;
    GameObject* Target() const { return target_.Get(); }
    const std::string& TargetStr() const;
    int ShowType() const;
    bool TargetIsShow() const { return targetIsShow_; }

private:
    const GuideData& data_;
    Vector3 focusingSize_{0, 0, 0};
    std::string descs_;
    Ref<GameObject> target_;
    bool targetIsShow_;
};

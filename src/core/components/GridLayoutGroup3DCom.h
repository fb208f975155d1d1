#pragma once
// A three-dimensional grid of slots. They are counted along x first, then along z, then upwards.
#include <vector>

#include "engine/scene/Object.h"

class GridLayoutGroup3D : public Component {
    REFLECTED
public:
    bool IsWorldSpace = true;  // whether StartPosition is in world coordinates, not relative to the object
    Vector3 StartPosition{0, 0, 0};
    bool Infinite = false;

    glm::ivec3 Size() const { return size_; }
    void SetSize(glm::ivec3 size);
    Vector3 Gap() const { return gap_; }
    void SetGap(Vector3 gap) { gap_ = gap; }
    int MaxCount() const { return size_.x * size_.y * size_.z; }
    int SingleLayerCount() const { return size_.x * size_.z; }

    bool TryGetPosition(int index, Vector3& pos) const;  // `index` counts from 1
    static bool InRange(int value, int min_inclusive, int max_inclusive);

protected:
    virtual void LogRefusal(const std::string& why) const;

private:
    glm::ivec3 size_{1, 1, 1};
    Vector3 gap_{0, 0, 0};
};

// A heap, for example of crates or money: places the active children of its object on the slots.
class GridLayoutGroup3DCom : public GridLayoutGroup3D {
    REFLECTED
public:
    bool NeedRotate = false;  // whether placed children also get Rotation
    Quaternion Rotation{1, 0, 0, 0};

    void Refresh();  // closes gaps; new children are placed immediately, known ones hop to their slots
    bool IsFull() const;
    bool IsEmpty() const { return Object()->ChildCount() == 0; }
    bool AddChild(GameObject* go);
    void RemoveChild(GameObject* go, bool destroy);

protected:
    void LogRefusal(const std::string& why) const override;  // logs only in debug mode, because heaps are often full

private:
    std::vector<int> known_;  // instance ids of the children that the last Refresh() placed
};

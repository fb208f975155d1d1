#pragma once
// Slots in three dimensions: a row along x, rows along z, layers upwards.
#include <vector>

#include "engine/scene/Object.h"

class GridLayoutGroup3D : public Component {
    REFLECTED
public:
    bool IsWorldSpace = true;   // StartPosition is a place in the world, else an offset from the grid
    Vector3 StartPosition{0, 0, 0};
    bool Infinite = false;

    glm::ivec3 Size() const { return size_; }
    void SetSize(glm::ivec3 size);
    Vector3 Gap() const { return gap_; }
    void SetGap(Vector3 gap) { gap_ = gap; }
    int MaxCount() const { return size_.x * size_.y * size_.z; }
    int SingleLayerCount() const { return size_.x * size_.z; }

    bool TryGetPosition(int index, Vector3& pos) const;  // slots count from 1
    static bool InRange(int value, int min_inclusive, int max_inclusive);

protected:
    virtual void Refuse(const std::string& why) const;

private:
    glm::ivec3 size_{1, 1, 1};
    Vector3 gap_{0, 0, 0};
};

// A heap of crates or money: the active children of its object stand on the slots.
class GridLayoutGroup3DCom : public GridLayoutGroup3D {
    REFLECTED
public:
    bool NeedRotate = false;  // placed children take Rotation too
    Quaternion Rotation{1, 0, 0, 0};

    void Refresh();  // active children close up, in their order. New ones are there at once; who has been here moves to his new slot
    bool IsFull() const;
    bool IsEmpty() const { return Object()->ChildCount() == 0; }
    bool AddChild(GameObject* go);
    void RemoveChild(GameObject* go, bool destroy);

protected:
    void Refuse(const std::string& why) const override;  // a full heap is nothing unusual

private:
    std::vector<int> known_;  // who has been here, by instance id
};

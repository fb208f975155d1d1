#pragma once
// Slots in three dimensions: a row along x, rows along z, layers upwards. Heaps of crates and money stand on them.
#include "engine/scene/Object.h"

class GridLayoutGroup3DCom : public Component {
    LISTED
public:
    bool IsWorldSpace = true;   // StartPosition is a place in the world, else an offset from the grid
    bool NeedRotate = false;    // placed children take Rotation too
    Vector3 StartPosition{0, 0, 0};
    bool Infinite = false;
    Quaternion Rotation{1, 0, 0, 0};

    glm::ivec3 Size() const { return m_size; }
    void SetSize(glm::ivec3 size);
    Vector3 Gap() const { return m_gap; }
    void SetGap(Vector3 gap) { m_gap = gap; }
    int MaxCount() const { return m_size.x * m_size.y * m_size.z; }
    int SingleLayerCount() const { return m_size.x * m_size.z; }

    bool TryGetPosition(int index, Vector3& pos) const;  // slots count from 1
    static bool InRange(int value, int min_inclusive, int max_inclusive);
    void Refresh();  // active children close up, in their order
    bool IsFull() const;
    bool IsEmpty() const { return Object()->ChildCount() == 0; }
    bool AddChild(GameObject* go);
    void RemoveChild(GameObject* go, bool destroy);
    void Awake() override;

private:
    glm::ivec3 m_size{1, 1, 1};
    Vector3 m_gap{0, 0, 0}, size_{1, 1, 1};
};

#include "core/components/GridLayoutGroup3DCom.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"

FIELDS_OF(GridLayoutGroup3DCom, Component, IsWorldSpace, NeedRotate, StartPosition, Infinite, size_, m_gap)

void GridLayoutGroup3DCom::Awake() {
    if (m_size == glm::ivec3(1)) m_size = glm::ivec3(size_);
}

void GridLayoutGroup3DCom::SetSize(glm::ivec3 size) {
    if (glm::length(Vector3(size)) < 1) Log::Error("Size Cannot be less than 1");
    m_size = size;
}

bool GridLayoutGroup3DCom::InRange(int value, int min, int max) { return value >= std::min(min, max) && value <= std::max(min, max); }

bool GridLayoutGroup3DCom::TryGetPosition(int index, Vector3& pos) const {
    if (!Infinite && !InRange(index, 1, MaxCount())) {
        DebugLog("The index you wanted is out of range.Max:{},Index:{}.", MaxCount(), index);
        return false;
    }
    if (m_size.x == 0 || m_size.z == 0) {
        DebugLog("SizeX and SizeZ Cannot be Zero.SizeX:{},SizeZ:{}", m_size.x, m_size.z);
        return false;
    }
    int j = index - 1, layer = SingleLayerCount();
    int up = j >= 0 ? j / layer : -((layer - 1 - j) / layer);  // slot 0 lies at the end of the layer below
    int rest = j - up * layer;
    pos = StartPosition + m_gap * Vector3(rest % m_size.x, up, rest / m_size.x);
    if (!IsWorldSpace) pos += Object()->Position();
    return true;
}

void GridLayoutGroup3DCom::Refresh() {
    int slot = 1;
    for (GameObject* child : Object()->Children()) {
        Vector3 pos;
        if (!child->ActiveInHierarchy() || !TryGetPosition(slot, pos)) continue;
        child->SetPosition(pos);
        if (NeedRotate) child->SetRotation(Rotation);
        ++slot;
    }
}

bool GridLayoutGroup3DCom::IsFull() const { return !Infinite && Object()->ChildCount() >= MaxCount(); }

bool GridLayoutGroup3DCom::AddChild(GameObject* go) {
    Vector3 pos;
    if (!TryGetPosition(Object()->ChildCount() + 1, pos)) return false;
    go->SetParent(Object());
    Refresh();
    return true;
}

void GridLayoutGroup3DCom::RemoveChild(GameObject* go, bool destroy) {
    if (!go || go->Parent() != Object()) return;
    go->SetParent(nullptr);
    if (destroy) go->Destroy();
    Refresh();
}

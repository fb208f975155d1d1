#include "core/components/GridLayoutGroup3DCom.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"
#include "engine/tween/Hop.h"

FIELDS_OF(GridLayoutGroup3D, Component, IsWorldSpace, StartPosition, Infinite, size_, gap_)
FIELDS_OF(GridLayoutGroup3DCom, GridLayoutGroup3D, NeedRotate, Rotation)

void GridLayoutGroup3D::LogRefusal(const std::string& why) const { Log::Error("{}", why); }
void GridLayoutGroup3DCom::LogRefusal(const std::string& why) const { DebugLog("{}", why); }

void GridLayoutGroup3D::SetSize(glm::ivec3 size) {
    if (glm::length(Vector3(size)) < 1) Log::Error("Size Cannot be less than 1");
    size_ = size;
}

bool GridLayoutGroup3D::InRange(int value, int min, int max) { return value >= std::min(min, max) && value <= std::max(min, max); }

bool GridLayoutGroup3D::TryGetPosition(int index, Vector3& pos) const {
    if (!Infinite && !InRange(index, 1, MaxCount())) {
        LogRefusal(fmt::format("The index you wanted is out of range.Max:{},Index:{}.", MaxCount(), index));
        return false;
    }
    if (size_.x == 0 || size_.z == 0) {
        LogRefusal(fmt::format("SizeX and SizeZ Cannot be Zero.SizeX:{},SizeZ:{}", size_.x, size_.z));
        return false;
    }
    int j = index - 1, layer = SingleLayerCount();
    int up = j >= 0 ? j / layer : -((layer - 1 - j) / layer);  // rounds down: slot 0 is in the layer below slot 1
    int rest = j - up * layer;
    pos = StartPosition + gap_ * Vector3(rest % size_.x, up, rest / size_.x);
    if (!IsWorldSpace) pos += Object()->Position();
    return true;
}

void GridLayoutGroup3DCom::Refresh() {
    constexpr float Time = 0.25f;
    std::vector<int> before = std::exchange(known_, {});
    int slot = 1;
    for (GameObject* child : Object()->Children()) {
        Vector3 pos;
        if (!child->ActiveInHierarchy() || !TryGetPosition(slot, pos)) continue;
        WorldPose was = WorldPose::Of(*child);
        child->SetPosition(pos);
        if (NeedRotate) child->SetRotation(Rotation);
        known_.push_back(child->InstanceId());
        ++slot;
        bool hasMoved = glm::distance(was.position, pos) > 1e-3f;
        if (hasMoved && std::find(before.begin(), before.end(), child->InstanceId()) != before.end()) Tweens::Hop(child, was, 0, Time);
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

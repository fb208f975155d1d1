#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"

bool UiRect::MirrorsChildren() const { return mirror_ && UiResources::Get().direction == TextDirection::RightToLeft; }

// Sets the object's local position, which for a UI object is its pivot relative to its parent's pivot.
void UiRect::Apply() {
    const GameObject* parent = object_.Parent();
    const UiRect* frame = parent ? parent->Rect() : nullptr;
    Vector2 outer = frame ? frame->size_ : Vector2(0, 0);
    Vector2 corner = frame ? -frame->pivot_ * outer : Vector2(0, 0);
    Vector2 size = (anchorMax_ - anchorMin_) * outer + sizeDelta_;
    Vector2 anchor = corner + (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_) * outer;
    Vector2 place = anchor + anchored_;
    if (frame && frame->MirrorsChildren()) place.x = 2 * corner.x + outer.x - place.x + (2 * pivot_.x - 1) * size.x;
    bool resized = size != size_;
    size_ = size;
    if (object_.position_.x != place.x || object_.position_.y != place.y) {
        object_.position_.x = place.x;
        object_.position_.y = place.y;
        object_.Moved(GameObject::StalePosition);
    }
    if (!resized) return;
    for (GameObject* child : object_.children_)
        if (child->rect_) child->rect_->Apply();
    Layout::Changed(object_);
    if (frame) Layout::Changed(*object_.Parent());
}

void UiRect::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin_ = min;
    anchorMax_ = max;
    Apply();
}

void UiRect::SetPivot(Vector2 pivot) {
    if (pivot_ == pivot) return;
    pivot_ = pivot;
    Apply();
    for (GameObject* child : object_.children_)
        if (child->rect_) child->rect_->Apply();
}

void UiRect::SetAnchoredPosition(Vector2 position) {
    anchored_ = position;
    Apply();
}

void UiRect::SetSizeDelta(Vector2 delta) {
    sizeDelta_ = delta;
    Apply();
}

Vector2 UiRect::OffsetMin() const { return anchored_ - sizeDelta_ * pivot_; }
Vector2 UiRect::OffsetMax() const { return anchored_ + sizeDelta_ * (Vector2(1, 1) - pivot_); }

void UiRect::SetOffsets(Vector2 min, Vector2 max) {
    sizeDelta_ = max - min;
    anchored_ = min + sizeDelta_ * pivot_;
    Apply();
}

void UiRect::SetSize(Vector2 size) {
    const UiRect* frame = object_.Parent() ? object_.Parent()->Rect() : nullptr;
    Vector2 outer = frame ? frame->size_ : Vector2(0, 0);
    sizeDelta_ = size - (anchorMax_ - anchorMin_) * outer;
    Apply();
}

void UiRect::SetLocalPosition(Vector2 position) {
    Vector2 by = position - Vector2(object_.position_.x, object_.position_.y);
    const UiRect* frame = object_.Parent() ? object_.Parent()->Rect() : nullptr;
    if (frame && frame->MirrorsChildren()) by.x = -by.x;
    anchored_ += by;
}

void UiRect::Copy(const UiRect& other) {
    anchorMin_ = other.anchorMin_;
    anchorMax_ = other.anchorMax_;
    pivot_ = other.pivot_;
    anchored_ = other.anchored_;
    sizeDelta_ = other.sizeDelta_;
    size_ = other.size_;
    mirror_ = other.mirror_;
}

std::array<Vector3, 4> UiRect::WorldCorners() const {
    ::Rect r = Local();
    return {object_.ToWorld({r.x, r.y, 0}), object_.ToWorld({r.x, r.YMax(), 0}), object_.ToWorld({r.XMax(), r.YMax(), 0}),
            object_.ToWorld({r.XMax(), r.y, 0})};
}

// A widget that is scaled to a width or height of 0, such as a card that is turning over, can't be hit.
bool UiRect::ContainsWorld(Vector2 worldPoint) const {
    if (std::abs(glm::determinant(glm::mat3(object_.WorldMatrix()))) < 1e-20f) return false;
    Vector3 p = object_.ToLocal({worldPoint.x, worldPoint.y, object_.Position().z});
    return Local().Contains({p.x, p.y});
}

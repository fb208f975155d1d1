#include "spare/widgets/ScrollLimiterRect.h"

#include "engine/data/Fields.h"

FIELDS_OF(ScrollLimiterRect, Component, viewport_, interactable_, isLimit_, isClamp_, horizon_, vertical_, horizonGap_, verticalGap_, step_, stopDistance_)
FIELDS_OF(ScrollLimiterList, ScrollLimiterRect, item_, itemCount_)

void ScrollLimiterRect::Awake() {
    if (stopDistance_ <= 0 && (horizon_ || vertical_))
        stopDistance_ = float(!vertical_ ? horizonGap_ : !horizon_ ? verticalGap_ : std::min(horizonGap_, verticalGap_)) / 1000;
    Layout::Rebuild(*Object());
    FindRange();
    if (!isClamp_) return;
    Vector2 place = Rect()->AnchoredPosition();
    Rect()->SetAnchoredPosition({horizon_ ? max_.x : place.x, vertical_ ? max_.y : place.y});
}

void ScrollLimiterRect::Start() {
    Vector2 place = Rect()->AnchoredPosition();
    m_init = {horizonGap_ == 0 ? 0 : place.x, verticalGap_ == 0 ? 0 : place.y};
}

void ScrollLimiterRect::FindRange() {
    const UiRect* view = viewport_ ? viewport_->Rect() : nullptr;
    if (!view) {
        isClamp_ = false;
        return;
    }
    Vector2 low = view->AnchoredPosition() + view->Pivot() * view->Size() - Rect()->Size() * Rect()->Pivot();
    Vector2 high = view->AnchoredPosition() - (Vector2(1) - view->Pivot()) * view->Size() + Rect()->Size() * (Vector2(1) - Rect()->Pivot());
    min_ = glm::min(low, high);
    max_ = glm::max(low, high);
}

void ScrollLimiterRect::OnDragBegin(PointerEvent&) {
    if (!interactable_) return;
    updatePos = false;
    if (isClamp_) FindRange();
}

void ScrollLimiterRect::OnDrag(PointerEvent& e) {
    Vector2 by = e.delta / std::max(1e-6f, Object()->Parent()->WorldScale().x);
    Rect()->SetAnchoredPosition(Rect()->AnchoredPosition() + Vector2(horizon_ ? by.x : 0, vertical_ ? by.y : 0));
}

// The grid begins at the start position and continues in negative direction, so content never stops beyond the start.
float ScrollLimiterRect::Snap(float x, float start, int gap) {
    if (x >= start || gap <= 0) return start;
    float steps = std::max(0.0f, std::ceil((start - x) / float(gap) - 0.5f));
    return start - steps * float(gap);
}

void ScrollLimiterRect::OnDragEnd(PointerEvent&) {
    if (!isLimit_ || !interactable_) return;
    Vector2 to = Rect()->AnchoredPosition();
    if (horizon_) to.x = Snap(to.x, m_init.x, horizonGap_);
    if (vertical_) to.y = Snap(to.y, m_init.y, verticalGap_);
    if (isClamp_ && horizon_) to.x = ClampX(to.x);
    if (isClamp_ && vertical_) to.y = ClampY(to.y);
    GlideTo(to);
}

void ScrollLimiterRect::GlideTo(Vector2 target) {
    m_currentPos = Rect()->AnchoredPosition();
    m_targetPos = target;
    updatePos = true;
}

void ScrollLimiterRect::FixedUpdate() {
    if (!interactable_ || !updatePos || stopDistance_ <= 0) return;
    m_currentPos += (m_targetPos - m_currentPos) * Math::Clamp01(step_);
    if (glm::distance(m_currentPos, m_targetPos) <= stopDistance_) {
        m_currentPos = m_targetPos;
        updatePos = false;
    }
    Rect()->SetAnchoredPosition(m_currentPos);
}

// ---------------------------------------------------------------- items
void ScrollLimiterList::Awake() {
    ScrollLimiterRect::Awake();
    FindPlaces();
}

void ScrollLimiterList::SetItemCount(int count) {
    itemCount_ = count;
    FindPlaces();
}

void ScrollLimiterList::Select(int index) {
    if (index < 0 || index >= itemCount_) return Log::Error("index out of bound 0 ~ {}", itemCount_);
    Vector2 place = anchoredPositionList[size_t(index)], now = Rect()->AnchoredPosition();
    GlideTo({horizon_ ? place.x : now.x, vertical_ ? place.y : now.y});
}

void ScrollLimiterList::FindPlaces() {
    if (!item_ || !item_->Rect()) throw std::runtime_error("Item is null or is not RectTransform");
    Vector2 size = item_->MakeRect()->Size(), spacing{0, 0};
    if (const LayoutGroup* group = Object()->Get<LayoutGroup>()) spacing = Vector2(group->Gap());
    if (const Grid* grid = Object()->Get<Grid>()) spacing = grid->Gaps();
    horizonGap_ = int(size.x + spacing.x);
    verticalGap_ = int(size.y + spacing.y);
    anchoredPositionList.clear();
    // Go along the row, then to the next row. The last step may be shorter, because there is no spacing after the last item.
    Vector2 at = max_, gap = Vector2(horizonGap_, verticalGap_);
    auto next = [&](int axis) {
        float to = at[axis] - gap[axis];
        if (to < min_[axis] && min_[axis] - to != gap[axis] - size[axis]) return false;
        at[axis] = std::max(to, min_[axis]);
        return true;
    };
    for (int i = 0; i < itemCount_; ++i) {
        anchoredPositionList.push_back(at);
        if (next(0)) continue;
        if (next(1)) {
            if (horizon_ && vertical_) at.x = max_.x;
        } else if (i + 1 < itemCount_) {
            throw std::runtime_error("item out of move range");
        }
    }
}

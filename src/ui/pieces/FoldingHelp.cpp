#include "ui/pieces/FoldingHelp.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

FIELDS_OF(FoldingHelp, PanelView)

void FoldingHelp::Awake() {
    PanelView::Awake();
    Need<Button>(Object())->OnClick().Add({this, [this] { ChangeDetailState(!isOpen_); }});
    bubble_->SetActive(false);
}

void FoldingHelp::Say(const std::vector<std::string>& lines) {
    std::string all;
    for (const std::string& line : lines) all += (all.empty() ? "" : "\n") + (lines.size() > 1 ? "· " + line : line);
    text_->SetText(all);
}

void FoldingHelp::ChangeDetailState(bool out) {
    const Canvas* panel = Object()->GetInParent<Canvas>();
    if (out == isOpen_ || !panel) return;
    isOpen_ = out;
    for (auto& part : {bubble_, pointer_}) Tweens::CompleteAll(part.Get());
    if (!out) {
        if (area_) area_->SetActive(false);
        Tweens::Scale(pointer_.Get(), 0, 0.1f);
        Tweens::Scale(bubble_.Get(), 0, 0.3f).SetEase(Ease::InBack).OnComplete({this, [this] { bubble_->SetActive(false); }});
        return;
    }
    if (!area_) {
        area_ = GameObject::Create("DialogCloseArea", panel->Object());
        area_->SetLayer(Object()->Layer());
        UiRect* rect = area_->MakeRect();
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetOffsets({0, 0}, {0, 0});
        area_->Add<Image>()->SetColor({0, 0, 0, 0});
        area_->Add<Button>()->OnClick().Add({this, [this] { ChangeDetailState(false); }});
    }
    area_->SetLastSibling();
    area_->SetActive(true);
    bubble_->SetActive(true);
    auto* above = bubble_->GetOrAdd<Canvas>();  // draw the bubble above the rows of the panel
    above->SetOverridesSorting(true);
    above->SetSortOrder(panel->SortOrder() + 1);
    Place();
    bubble_->SetLocalScale(Vector3(0));
    pointer_->SetLocalScale(Vector3(0));
    Tweens::Scale(bubble_.Get(), 1, 0.3f).SetEase(Ease::OutBack);
    Tweens::Scale(pointer_.Get(), 1, 0.2f).SetDelay(0.1f);
}

// Places the bubble below the button, and moves it sideways if it would leave the panel.
void FoldingHelp::Place() {
    constexpr float Margin = 20, PanelWidth = 720;
    bubble_->SetLocalScale(Vector3(1));
    Layout::Rebuild(*bubble_);
    float room = (PanelWidth - bubble_->Rect()->Size().x) / 2 - Margin;
    float button = Object()->Position().x / Canvas::WorldPerUnit();
    float aside = std::clamp(button, -room, room) - button;
    Vector3 place = bubble_->LocalPosition(), tip = pointer_->LocalPosition();
    bubble_->SetLocalPosition({aside, place.y, 0});
    pointer_->SetLocalPosition({-aside, tip.y, 0});
}

// Closes the bubble, so that it isn't open when the panel's page is shown again.
void FoldingHelp::OnDisable() {
    if (!std::exchange(isOpen_, false)) return;
    for (GameObject* part : {bubble_.Get(), area_.Get()})
        if (part) part->SetActive(false);
}

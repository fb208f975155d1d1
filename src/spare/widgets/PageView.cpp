#include "spare/widgets/PageView.h"

#include "engine/data/Fields.h"

FIELDS_OF(PageView, Component, sensitivity)

void PageView::Init(Ref<IPages> _pnl, int index) {
    pnl = _pnl;
    rect = Object()->Get<ScrollView>();
    GameObject* content = rect->Content();
    Vector2 view = Object()->MakeRect()->Size();
    int pages = content->ChildCount();
    content->MakeRect()->SetSize({view.x * float(pages), view.y});
    posList.clear();
    for (int i = 0; i < pages; ++i) posList.push_back(pages > 1 ? float(i) / float(pages - 1) : 0);
    curIndex = index;
    rect->SetNormalized({posList.at(size_t(index)), rect->Normalized().y});
    pnl->ShowPage(2 * index + 1);
}

void PageView::pageTo(int index) {
    if (index < 0 || index >= int(posList.size())) return;
    rect->SetNormalized({posList[size_t(index)], rect->Normalized().y});
    SetPageIndex(index);
    GetIndex(index, false);
}

void PageView::GetIndex(int index, bool force) {
    if (!force) curIndex = index;
    pnl->ShowPage(force ? 2 * index + 1 : index + 1);
}

void PageView::SetPageIndex(int index) {
    if (unable || currentPageIndex == index) return;
    currentPageIndex = index;
    OnPageChanged(index);
}

void PageView::OnDragBegin(PointerEvent&) {
    if (unable || !rect) return;
    startDragHorizontal = rect->Normalized().x;
    pnl->OnDragPages(true);
}

void PageView::OnDragEnd(PointerEvent&) {
    if (unable || posList.empty()) return;
    float now = rect->Normalized().x;
    float meant = Math::Clamp01(now + (now - startDragHorizontal) * sensitivity);
    auto nearer = [&](float a, float b) { return std::abs(a - meant) < std::abs(b - meant); };
    int page = int(std::min_element(posList.begin(), posList.end(), nearer) - posList.begin());
    pnl->OnDragPages(false);
    SetPageIndex(page);
    GetIndex(page, false);
}

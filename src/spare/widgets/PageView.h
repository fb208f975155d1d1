#pragma once
// A scroll view whose content is a row of pages, one as wide as the view. When a drag ends, whoever shows the pages hears
// which one is nearest.
#include "engine/ui/Widget.h"

// The panel around the pages; it counts them from 1.
struct IPages {
    virtual void ShowPage(int page) = 0;
    virtual void OnDragPages(bool dragging) = 0;
    virtual int CurrentPage() = 0;

protected:
    ~IPages() = default;
};

class PageView : public Component, public IDragBegin, public IDragEnd {  // beside the ScrollView
    REFLECTED
public:
    Callback<void(int)> OnPageChanged;
    void Init(Ref<IPages> _pnl, int index);
    void pageTo(int index);
    void MoveLeft() { pageTo(curIndex - 1); }
    void MoveRight() { pageTo(curIndex + 1); }
    void MoveCurrent() { pageTo(pnl->CurrentPage() - 1); }
    void SetUnable() { unable = true; }
    void GetIndex(int index, bool force);
    void OnDragBegin(PointerEvent&) override;
    void OnDragEnd(PointerEvent&) override;

private:
    void SetPageIndex(int index);
    Ref<ScrollView> rect;
    Ref<IPages> pnl;
    std::vector<float> posList;  // where the view stands for each page
    float sensitivity = 0;       // how far a drag counts beyond its end
    float startDragHorizontal = 0;
    int currentPageIndex = -1, curIndex = 0;
    bool unable = false;
};

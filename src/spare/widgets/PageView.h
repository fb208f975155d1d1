#pragma once
// A scroll view with a row of pages, each as wide as the view. When a drag ends, the panel is notified of the nearest page.
#include "engine/ui/Widget.h"

// The panel with the pages, whose numbers begin with 1. Init() and a forced GetIndex() pass 2 * index + 1 to ShowPage().
struct IPages {
    virtual void ShowPage(int page) = 0;
    virtual void OnDragPages(bool dragging) = 0;
    virtual int CurrentPage() = 0;

protected:
    ~IPages() = default;
};

class PageView : public Component, public IDragBegin, public IDragEnd {  // must be on the same object as the ScrollView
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
    std::vector<float> posList;  // the view's scroll position for each page, from 0 to 1
    float sensitivity = 0;       // share of the drag that is added before choosing the nearest page
    float startDragHorizontal = 0;
    int currentPageIndex = -1, curIndex = 0;
    bool unable = false;
};

#pragma once
// The map of the harbour's chapters, one at a time, with the button that opens the next chapter. Two unknown places follow the last chapter.
#include "framework/ui/UIObject.h"

class ChapterModel;
class MapPanelCom;

class MapPanel : public CFramework::UIObject {
public:
    static void OpenMap(int index);  // `index`: 0 is the first chapter; does nothing if already open
    void Init() override;            // first shows the next chapter, or the current one if there is no next
    void Close() override;
    void OnChangeMapPos(int index);
    int Position() const { return PosIndex; }

private:
    static constexpr int Unknown = 2;  // number of unknown places after the last chapter
    int MaxPos() const;
    void BuildStrip();
    void Step(int by);
    void Show() override;
    void ShowMark(int pos);
    bool IsReachable() const;  // whether the shown chapter exists and is at most the next one
    void ShowPrice();
    void OnBuild();
    void ExplainDisabled();
    Ref<MapPanelCom> m_panel;
    Ref<ChapterModel> _chapterModel;  // the shown chapter, null for an unknown place
    int PosIndex = 0;
    bool isClickBuild = false;
};

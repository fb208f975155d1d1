#pragma once
// The map of the main game's chapters, one at a time, and the way into the next one. Behind the last chapter lie two shores that
// nobody knows yet.
#include "framework/ui/UIObject.h"

class ChapterModel;
class MapPanelCom;

class MapPanel : public CFramework::UIObject {
public:
    static void OpenMap(int index);  // at this position, counted from 0; an open map stays where it is
    void Init() override;            // at the chapter after the player's
    void Close() override;
    void OnChangeMapPos(int index);
    int Position() const { return PosIndex; }

private:
    static constexpr int Unknown = 2;  // shores
    int MaxPos() const;
    void BuildStrip();
    void Step(int by);
    void Show() override;
    void ShowMark(int pos);
    bool IsReal() const;  // it can be reached from here
    void ShowPrice();
    void OnBuild();
    void ExplainDisabled();
    Ref<MapPanelCom> m_panel;
    Ref<ChapterModel> _chapterModel;  // the shown one; none beyond the last
    int PosIndex = 0;
    bool isClickBuild = false;
};

#pragma once
// The ladder of packs, two on each step, the way winding from one to the next. It goes on by itself and ends with the day.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"
#include "shop/packs/PackLadder.h"

class PopUpPackPanelCom;

class PopUpPackPanel : public CFramework::UIObject {
public:
    static void AddPanel(GameType world);
    static void ShowSample() { AddPanel(GameType::Normal); }
    void Init() override;
    void Close() override;

private:
    void ShowPacks();
    Routine GoTo(int page);
    void FadeArrows(float alpha);
    void OnFrame();
    Ref<PopUpPackPanelCom> m_panel;
    PackLadder ladder_{GameType::Normal};
    GameType world_ = GameType::Normal;
    bool isOn_ = false;  // it was, when it opened
    int shown_ = -1;     // the step that it went to last
    Routine going_;
};

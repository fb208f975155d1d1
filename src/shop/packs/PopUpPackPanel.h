#pragma once
// The ladder of packs as a winding path with two packs in each row. The panel scrolls to the next pack automatically, and closes when all
// packs are taken or the time has ended.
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
    bool isOn_ = false;  // whether packs could be taken when the panel opened
    int shown_ = -1;     // row to which the list scrolled last; -1 at first
    Routine going_;
};

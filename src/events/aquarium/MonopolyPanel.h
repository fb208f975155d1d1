#pragma once
// The dice board's panel, with buttons to roll, to return to the tanks and to read the rules. The board is visible while this panel is open.
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"

class MonopolyPanelCom;

class MonopolyPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void UpdateDiceThrows(int diceTimes);
    void OnDiceStateChanged();
    void ShowTipHand(bool canShow);
    void OnClickStart();
    void OnClickBack();
    void OnClickDisModel();
    void OnClickDetail();
    Ref<MonopolyPanelCom> m_panel;
    Tween fading_;  // fades the dice button
};

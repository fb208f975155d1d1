#pragma once
// The dice board's own menu: throw, back to the halls, the rules. While it is open the player sees the board.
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
    Tween fading_;  // the dice button
};

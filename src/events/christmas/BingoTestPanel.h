#pragma once
// The bingo board for testers: opens one random cell after another and pays it, without vouchers. Nothing in the game leads here.
#include "framework/ui/UIObject.h"

class BingoTestPanelCom;
class BingoGameManager;

class BingoTestPanel : public CFramework::UIObject {
public:
    static BingoTestPanel* OpenBingoTestPanel();
    void Init() override;
    void Close() override;
    BingoGameManager* BingoGame() const;

private:
    void ShowBoard();
    void GetRandomCell();
    Ref<BingoTestPanelCom> m_panel;
};

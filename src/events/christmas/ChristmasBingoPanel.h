#pragma once
// The bingo board of the Christmas village, and the tasks that pay its vouchers. Each voucher opens a cell; the tree over the board shows
// how many are open.
#include "events/christmas/ChristmasBingoBoardCom.h"
#include "framework/ui/UIObject.h"

class ChristmasBingoPanel : public CFramework::UIObject {
public:
    static void OpenBingoPanel();
    int GetCurrentSortLayer() override { return 9704; }
    void Init() override;
    void Close() override;

private:
    // ---- the board
    void OnPlay();
    Routine Draw();
    Routine Celebrate(ChristmasBingoBoardCom::Squares line, double at);
    void Take(ChristmasBingoCellModel& prize);
    Routine NextBoard();
    bool IsOnTop() const;
    // ---- what is shown
    void Refresh();
    void ShowTree(bool atOnce);
    void ShowPage(bool isTasks);
    void ShowTasks();
    void BuyVouchers();
    Ref<ChristmasBingoBoardCom> board_;
    bool isDrawing_ = false, isTurning_ = false;
    int lines_ = 0;    // that light up
    float tree_ = -1;  // how much of it is green
};

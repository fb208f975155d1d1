#pragma once
// The bingo board of the Christmas village, and the tasks that pay its vouchers. Each voucher opens a cell; the tree over the board shows
// how many are open.
#include "events/christmas/ChristmasBingoManager.h"
#include "framework/ui/UIObject.h"

class ChristmasBingoPanel : public CFramework::UIObject {
public:
    static void OpenBingoPanel();
    int GetCurrentSortLayer() override { return 9704; }
    void Init() override;
    void Close() override;
    GameObject* GetParticle(const std::string& effect);  // over the board, for two seconds; none when it is missing

private:
    // ---- the board
    void OnClickPlay();
    Routine Draw();
    Routine Celebrate(ChristmasBingoManager::Squares line, double at);
    void Take(ChristmasBingoCellModel& prize);
    Routine NextBoard();
    bool IsOnTop() const;
    // ---- what is shown
    void UpdateView();
    void ShowTree(bool atOnce);
    void ShowPage(bool isTasks);
    void UpdateMissionList();
    void OnClickTicket();
    Ref<ChristmasBingoManager> board_;
    bool isDrawing_ = false, isTurning_ = false;
    int lines_ = 0;    // that light up
    float tree_ = -1;  // how much of it is green
};

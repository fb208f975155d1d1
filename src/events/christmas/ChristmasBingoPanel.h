#pragma once
// The bingo board of the Christmas village, and the missions that pay its vouchers. Each voucher opens a cell; the tree over the board shows
// how many are open.
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"

class ChristmasBingoPanelCom;
class ChristmasMissionModel;
class EventArgs;
struct IBingoCell;

class ChristmasBingoPanel : public CFramework::UIObject {
public:
    static ChristmasBingoPanel* OpenBingoPanel();
    int GetCurrentSortLayer() override { return 9704; }
    void Init() override;
    void Close() override;
    GameObject* GetParticle(const std::string& effect);  // over the board, for two seconds; none when it is missing

private:
    // ---- what happens
    void OnMapChanged();
    void OnGetCellReward(IBingoCell& cell);
    void OnClickPlay();
    void OnClickTicket();
    void OnSkipAnimationStateChanged(bool isOn);
    void OnChristmasBingoCellPlayParticle(const EventArgs& args);
    void OnCurrencyChange(const EventArgs& args);
    // ---- what is shown
    void UpdateView();
    void ShowVouchers();
    static void SetCounters(bool isShown);
    void ButtonCanvasGroupStateCheck();
    void TurnTo(bool isMission);
    void ChooseTab(bool isMission);
    void OnBingoStateChanged(bool isOn);
    void OnMissionStateChanged(bool isOn);
    void UpdateMissionList();
    static bool MissionSort(const ChristmasMissionModel* a, const ChristmasMissionModel* b);
    Ref<ChristmasBingoPanelCom> m_panel;
    float _lastTreeFill = -1;  // how much of it is green
    Tween fading_;             // the button for the next cell
};

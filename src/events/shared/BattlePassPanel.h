#pragma once
// The pass of the world in which the player is: its levels with their gifts, the way to the next one, and the premium track.
#include "engine/time/Routine.h"
#include "events/shared/BattlePassItem.h"
#include "framework/ui/UIObject.h"

class BattlePassPanelCom;

class BattlePassPanel : public CFramework::UIObject {
public:
    // Scrolls to a level, -1: the reached one. isCenterBuild draws the eye to the gift that enlarges the town's centre.
    static void OpenUI(int jumpIndex, bool isCenterBuild);
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    static void Open(BattlePass* pass, int jumpIndex, bool isCenterBuild);
    void InitView();
    void ShowProgress();
    Routine Follow();
    void RefreshData();
    void GetBattlePassItemReward();  // a row has paid
    Routine JumpItem(int jumpIndex);
    BattlePassItem* RowOf(const PassModel& level) const;
    void OnClickLevelBuyBtn();
    void OnClickClaimBtn();
    void OnClickCloseBtn();
    Routine ClaimAllReward();
    void GetToRewardItem(const PassModel& level, bool isDirectGet, bool isHigh);  // directly, or only its stamp
    void AddTownBattlePassRewardItem(const EventArgs& args);
    Ref<BattlePassPanelCom> m_panel;
    Ref<BattlePass> pass_;
    Routine claimAllRoutine;
    BigInteger progress_ = -1;  // that is shown
};

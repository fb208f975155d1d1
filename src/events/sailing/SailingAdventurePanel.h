#pragma once
// The panel of the sailing adventure. One page has the managers on the ship and the missions, the other the chart with the boat.
#include "core/TimeCounter.h"
#include "framework/ui/UIObject.h"

class SailingAdventurePanelCom;

class SailingAdventurePanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    enum class PanelState { Mission, Adventure };
    PanelState State() const;
    void AddEvents();
    void Update();
    void UpdateUI();
    void UpdateToggleState();
    void UpdateMissionPanel(bool refreshCoin);
    void ShowCrew();
    void ShowNextGain();
    void OnClickMission();
    void OnClickAdventure();
    void OnClickManagerList();
    void OnClickDetailBtn();
    void OnClickClose();
    void CheckRefresh();
    void CheckTutorialHand();
    void OnSailingCoinAnim(const EventArgs& args);
    void OnShowManagerReward();
    Ref<SailingAdventurePanelCom> m_panel;
    TimeCounter _rewardUpdateTimer{0.2f, 0.2f}, nextRedraw_{1, 0};
    bool isChanged_ = false;
    int flying_ = 0;  // running flights of coins; the shown total changes after the last flight
};

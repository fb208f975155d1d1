#pragma once
// The top bar of net fishing. During a round it also has the clock, the button to leave, and a counter for each kind of catch. Large
// letters announce the start, the rush and the end.
#include "engine/time/Routine.h"
#include "ui/hud/WorldTopBar.h"

class NetFishManagerCom;
class NetFishTopPanelCom;

class NetFishTopPanel : public WorldTopBar {
public:
    static void ShowSample();
    void Init() override;
    void Close() override;
    void ChangeTopPanelMask(bool isOn);  // true: the balances can't be tapped

private:
    void OnNetFishClickPlay();
    void OnNetFishGameStart();
    void OnNetFishGameCaught(const EventArgs& args);
    void OnNetFishGameFinish();
    Routine LateFinish();
    void RefreshGameTime();
    void ShowTime(int seconds);
    void PlayGameTip(const std::string& content);
    void AddGameCaught(size_t counter, int addCount, int total);
    Routine OpenGameCaught(GameObject* counter, int addCount, int total, bool needWait);
    void ResetGameValue();
    void OnCover(bool isCovered) override;

    static constexpr float waitMoveTime = 0.2f;  // seconds in which a counter slides in
    Ref<NetFishTopPanelCom> m_panel;
    Ref<NetFishManagerCom> _managerCom;
    std::vector<int> fish_;  // the species id of each counter
    int lastGameTime = 0;    // seconds left on the clock
    bool isOpenGame = false;
};

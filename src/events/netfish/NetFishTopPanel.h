#pragma once
// The bar of the net fishing world. During a round it also has the clock, the way out, and a counter for each kind that was caught;
// what just begins or ends is announced in large letters.
#include "engine/time/Routine.h"
#include "ui/hud/WorldTopBar.h"

class NetFishManagerCom;
class NetFishTopPanelCom;

class NetFishTopPanel : public WorldTopBar {
public:
    static void ShowSample();
    void Init() override;
    void Close() override;
    void ChangeTopPanelMask(bool isOn);  // counters lead nowhere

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

    static constexpr float waitMoveTime = 0.2f;  // seconds in which a counter comes in
    Ref<NetFishTopPanelCom> m_panel;
    Ref<NetFishManagerCom> _managerCom;
    std::vector<int> fish_;  // what each counter counts
    int lastGameTime = 0;    // whole seconds left, as shown
    bool isOpenGame = false;
};

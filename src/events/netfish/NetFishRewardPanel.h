#pragma once
// The result of a round. First the score of each fulfilled mission is added, and the shells that the score reaches light up on the bar.
// Then the rewards are paid.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class NetFishRewardPanelCom;
class NetFishRound;

class NetFishRewardPanel : public CFramework::UIObject {
public:
    static void OpenPanel(std::shared_ptr<NetFishRound> round);
    static void ShowSample();
    // The bar's value for a score, from 0 to 1. The shells are at equal distances, whatever scores they need.
    static float BarValue(int score, const std::vector<int>& targets);
    void Init() override;
    void Close() override;

private:
    void InitTiers();
    void InitData(std::shared_ptr<NetFishRound> round);
    void InitRightMenu();
    Routine LeftReward();
    Routine RightReward();
    bool PayNext();
    Routine SetMissionProcess(int score);
    Routine AddScore(int points, std::string text);
    void AddTarget(size_t index);  // lights up the shell that the score has reached
    void OnClickSkipBtn();

    Ref<NetFishRewardPanelCom> m_panel;
    std::shared_ptr<NetFishRound> round_;
    std::vector<int> _rewardTarget;  // scores that earn a reward
    std::vector<Ref<GameObject>> tiers_, cells_;
    int curScore = 0;
    size_t lit_ = 0;  // number of shells that are lit
    Routine left_, right_;
};

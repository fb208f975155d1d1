#pragma once
// What a round of net fishing has brought. First each mission that the catch fulfilled counts up the score, and the shells on the bar that it
// reaches light up; then the rewards are handed out.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class NetFishRewardPanelCom;
class NetFishRound;

class NetFishRewardPanel : public CFramework::UIObject {
public:
    static void OpenPanel(std::shared_ptr<NetFishRound> round);
    static void ShowSample();
    // Where the bar stands: shells at even distances, the way between two of them by points.
    static float Process(int score, const std::vector<int>& targets);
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
    void AddTarget(size_t index);  // the score has reached this shell
    void OnClickSkipBtn();

    Ref<NetFishRewardPanelCom> m_panel;
    std::shared_ptr<NetFishRound> round_;
    std::vector<int> _rewardTarget;  // the scores that earn something
    std::vector<Ref<GameObject>> tiers_, cells_;
    int curScore = 0;
    size_t lit_ = 0;  // shells
    Routine left_, right_;
};

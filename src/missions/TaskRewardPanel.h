#pragma once
// The panel for a new star. Its rewards are paid when the panel opens, but its chests open when the player claims them, or else at the next
// start of the game. The Back key doesn't close the panel.
#include "framework/ui/UIObject.h"
#include "ui/pieces/Winnings.h"

struct PropInfo;
class TaskRewardPanelCom;

class TaskRewardPanel : public CFramework::UIObject {
public:
    static void OpenPanel(const std::vector<PropInfo>& props, int count);
    static void ShowSample();
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::TaskRewardPanel); }
    void Init() override;
    void Close() override;

private:
    void InitUI(const std::vector<PropInfo>& props, int count);
    void OnClickClaim();
    Ref<TaskRewardPanelCom> m_panel;
    std::vector<Ref<GameObject>> cells_, moreCells_;
    std::vector<Winnings> winnings_;  // rewards; when the panel closes, each flies to its counter, if any
};

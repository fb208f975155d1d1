#pragma once
// A new star: what it brings is paid as the panel opens, and its chests open when the player takes them. Back doesn't close it, and
// chests that he hasn't taken when the game ends open at the next start.
#include "framework/ui/UIObject.h"
#include "ui/pieces/Winnings.h"

struct PropInfo;
class TaskRewardPanelCom;

class TaskRewardPanel : public CFramework::UIObject {
public:
    static void OpenPanel(const std::vector<PropInfo>& props, int count);
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9730; }
    void Init() override;
    void Close() override;

private:
    void InitUI(const std::vector<PropInfo>& props, int count);
    void OnClickClaim();
    Ref<TaskRewardPanelCom> m_panel;
    std::vector<Ref<GameObject>> cells_, moreCells_;
    std::vector<Winnings> winnings_;  // what lies in them
};

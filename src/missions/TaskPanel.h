#pragma once
// The chapter's missions: its stars, what the next one brings, and every mission that is open, finished ones first.
#include "framework/ui/UIObject.h"

class MissionModel;
class TaskPanelCom;

class TaskPanel : public CFramework::UIObject {
public:
    static bool MissionSort(const MissionModel* x, const MissionModel* y);  // x stands before y
    void Init() override;
    void Close() override;

private:
    void OnStarAdd();
    void UpdateMission();
    void ShowPoints(const std::string& points);
    void CheckChapterStar();
    void ChangeSize(bool force);
    void ShowSize(float seconds);
    void JumpToPanel(const EventArgs& args);
    Ref<TaskPanelCom> m_panel;
    std::vector<Ref<GameObject>> rewardGo;
    float offset_ = 0;  // of the list below the sheet's upper edge
};

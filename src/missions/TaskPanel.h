#pragma once
// The panel of the chapter's missions. It shows the chapter's stars, the next star's rewards, and all open missions, finished ones first.
#include "framework/ui/UIObject.h"

class MissionModel;
class TaskPanelCom;

class TaskPanel : public CFramework::UIObject {
public:
    static bool MissionSort(const MissionModel* x, const MissionModel* y);  // true if x comes before y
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
    float offset_ = 0;  // distance of the list from the upper edge of Root
};

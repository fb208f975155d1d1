#pragma once
// The card on the main panel that shows the mission with the most progress. A tap opens the list of missions. If
// MissionManager::GetDirectedMissionId() finds a mission, a hand points at the card when the player enters the harbour or hasn't used a
// panel for a minute.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class EventArgs;
class MissionModel;

class MissionNodeCom : public PanelView {
    REFLECTED
public:
    // The missions with the most progress come first.
    static std::vector<MissionModel*> ByProgress(std::vector<MissionModel*> missions);
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void UpdateInfo();
    void PointOutSecondMachine();
    void OnBackToMain(const EventArgs&);
    Part<Image> icon_{this, "Tile/IconImg"};
    Part<Text> title_{this, "TitleTxt"};
    Part<Text> number_{this, "Slider/ProgressTxt"};
    Part<Bar> bar_{this, "Slider"};
    Part<GameObject> done_{this, "Done"};
    Part<GameObject> hand_{this, "Hand"};
    float aboveBar_ = 0;  // the title's y position while the progress bar is shown below it
    bool isHinting_ = false;
    double arrived_ = 0;
};

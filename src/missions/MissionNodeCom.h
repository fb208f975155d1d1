#pragma once
// The mission that is closest to its end, on the main screen. A tap opens the list of all. Who has done nothing for a minute is shown a
// hand, if there is anything he can do.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class EventArgs;
class MissionModel;

class MissionNodeCom : public PanelView {
    REFLECTED
public:
    // Those closest to their end first.
    static std::vector<MissionModel*> ByProgress(std::vector<MissionModel*> missions);
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void UpdateInfo();
    void PointOutSecondMachine();
    void OnBackToMain(const EventArgs&);
    void OnTutorial();
    void OnTutorialFinish();
    Part<Image> icon_{this, "Tile/IconImg"};
    Part<Text> title_{this, "TitleTxt"};
    Part<Text> number_{this, "Slider/ProgressTxt"};
    Part<Bar> bar_{this, "Slider"};
    Part<GameObject> done_{this, "Done"};
    Part<GameObject> hand_{this, "Hand"};
    float aboveBar_ = 0;      // where the title stands
    bool mayHint_ = true;   // not during a tutorial
    bool isHinting_ = false;
    double arrived_ = 0;
};

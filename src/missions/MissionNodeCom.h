#pragma once
// The mission that is closest to its end, on the main screen. A tap opens the list of all. Who has done nothing for a minute is shown a
// hand, if there is anything he can do.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class MissionModel;

class MissionNodeCom : public PanelView {
    LISTED
public:
    // Those closest to their end first.
    static std::vector<MissionModel*> ByProgress(std::vector<MissionModel*> missions);
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void UpdateInfo();
    void PointOutSecondMachine();
    void OnTutorial();
    void OnTutorialFinish();
    Ref<Image> icon_;
    Ref<Text> title_, number_;
    Ref<Bar> bar_;
    Ref<GameObject> done_, hand_;
    bool mayHint_ = true;   // not during a tutorial
    bool isHinting_ = false;
};

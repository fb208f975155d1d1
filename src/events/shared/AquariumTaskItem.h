#pragma once
// Shows a mission as a tile below a world's EventStrip. When the mission is done, the tile's bar fills, and the tile pulses until the
// reward is claimed. A tap opens AquariumTaskPanel.
#include "engine/time/Routine.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class EventMission;

class AquariumTaskItemCom : public PanelView {
    REFLECTED
public:
    Part<Text> TaskTxt{this, "Open/Txt"};
    Part<Text> ClaimTxt{this, "Get/ClaimTxt"};
    Part<Text> NumTxt{this, "Open/MissionBar/Num"};
    Part<Image> processRewardIcon{this, "Open/Icon"};
    Part<Image> rewardIcon{this, "Get/Icon"};
    Part<Image> FillImg{this, "Open/MissionBar/Fill"};
    Part<Bar> progressBar{this, "Open/MissionBar"};
    Part<GameObject> GetRoot{this, "Get"};
    void Show(const EventMission& mission, float progress);
    void RefreshTxt(const EventMission& mission);  // sets the texts in the player's language
    void ShowComplete();
};

class AquariumTaskItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // `param`: an EventMission*
    void OnClickItem() override;
    void CheckProgress();  // completes an interrupted animation; call it when the tile becomes visible again

private:
    void RefreshTxt();
    Routine OpenProgress();
    void Finish();
    Ref<AquariumTaskItemCom> m_panel;
    Ref<EventMission> _model;
    Routine opening_;
    int lastMissionId = -1;
    bool isFinish = false, isPlayFinishProgressEnd = false;
};

#pragma once
// The missions below the strip of an event world. One that is done while the strip is hidden flies past instead. The template MissionStrip has
// it; the top bar says whose missions these are:
//
//     <MissionStrip name="BattlePass" land="reef"/><FlyingMission/>                  <!-- in "Top/Currency" -->
//     Need<EventMissions>(m_go(), "Top/Currency/BattlePass")->Follow([] { return ReefModel::Inst().TopTasks(); });
#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

class EventArgs;
class EventMission;
class UGUIListAdapter;

class EventMissions : public Component {
    REFLECTED
public:
    void Follow(std::vector<EventMission*> (*top)());
    void Refresh();
    // The player may fold the missions away where a world lets him; whoever stores that is told.
    void AllowFolding(bool isFolded, Callback<void(bool)> onFold);
    void ChangeSize(bool force);  // folds or unfolds them; without force they only come back
    void Awake() override;
    void OnEnable() override;

private:
    void ForgetNews();
    void Resize(float seconds);
    void OnAquariumTaskComplete(const EventArgs& args);
    std::vector<EventMission*> (*top_)() = nullptr;
    Ref<UGUIListAdapter> list_;
    Ref<GameObject> drop_;    // the handle
    Callback<void(bool)> onFold_;
    bool isFolded_ = false;
    Tween folding_;
    int flying_ = 0;
};

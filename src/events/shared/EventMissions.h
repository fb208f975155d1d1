#pragma once
// The missions below the strip of an event world. If a mission is done while the strip is hidden, a flying tile announces it. The template
// MissionStrip has this component; the top bar sets the missions:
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
    // Lets the player fold the missions away. `onFold` gets each new state, so that it can be saved.
    void AllowFolding(bool isFolded, Callback<void(bool)> onFold);
    void ChangeSize(bool force);  // `force` switches between folded and unfolded; without it, only unfolds
    void Awake() override;
    void OnEnable() override;

private:
    void MarkAsSeen();
    void Resize(float seconds);
    void OnAquariumTaskComplete(const EventArgs& args);
    std::vector<EventMission*> (*top_)() = nullptr;
    Ref<UGUIListAdapter> list_;
    Ref<GameObject> foldButton_;
    Callback<void(bool)> onFold_;
    bool isFolded_ = false;
    Tween folding_;
    int flying_ = 0;
};

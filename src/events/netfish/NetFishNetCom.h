#pragma once
// The large net. A pull dips it into the water and catches fish for 0.1 seconds. Its look and width depend on the level of the ropes'
// manager. Sometimes a worker's bubble suggests upgrading the luck manager.
#include "engine/time/Routine.h"
#include "events/netfish/NetFishManagerCom.h"
#include "world/presentation/BubbleRequests.h"

class BoxCollider;
class ClipPlayer;
class EventArgs;
class NetFishWorkerManagerCom;

class NetFishNetCom : public Component {
    REFLECTED
public:
    static constexpr const char *NetIdleAnimationName = "1", *NetAnimationName = "2";  // clips of the net and its workers

    Signal<> pullingBefore, pullingOver;  // pullingBefore: the net begins to catch; pullingOver: it has finished catching
    void Initialize();
    float Pull();  // returns the pull's length in seconds
    void Pause(bool state);
    void UpdatePullingSpeed(float speed) { animationSpeed = speed; }
    const ClipPlayer& GetAnimation() const { return *netAnimation; }
    void SetNetLv(int lv);                // from 1
    void OnGameStateChange(NetFishManagerCom::NetFishState state);
    void OnLevelUp();  // called when pearls buy an upgrade

private:
    using State = NetFishManagerCom::NetFishState;
    float PullingSpeed() const;
    Routine Catch(float speed);
    Routine Relax();
    Routine ShowLuckBubble(float delay);
    void OnBackToMain();
    void OnManagerLvUp(const EventArgs& args);

    std::vector<Ref<GameObject>> meshes;           // the net's looks, one for each level
    std::vector<Ref<BoxCollider>> netBoxCollider;  // one catching box for each net level; active only during a catch
    Ref<ClipPlayer> netAnimation;
    Ref<NetFishWorkerManagerCom> workerManager;
    DialogBubbleInfo _bubbleInfo;
    float animationSpeed = 1, _rewardTimeBuff = 1;
    int _currentLv = 0;  // from 0
    bool _pauseState = false, _gamePlayed = false, _levelChanged = false, _dialogShowed = false;
    State _currentState{};
};

#pragma once
// The great net. A pull swings it through the water, and for a tenth of a second it catches what swims there. Its looks and width
// follow the manager of the ropes. Once in a while the crew says that more luck would help.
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
    static constexpr const char *NetIdleAnimationName = "1", *NetAnimationName = "2";  // of the net and its crew

    Signal<> pullingBefore, pullingOver;  // it begins to catch, it has caught
    void Initialize();
    float Pull();                         // how many seconds it takes
    void Pause(bool state);
    void UpdatePullingSpeed(float speed) { animationSpeed = speed; }
    const ClipPlayer& GetAnimation() const { return *netAnimation; }
    void SetNetLv(int lv);                // from 1
    void OnGameStateChange(NetFishManagerCom::NetFishState state);
    void OnLevelUp();                     // of any upgrade

private:
    using State = NetFishManagerCom::NetFishState;
    float PullingSpeed() const;
    Routine Catch(float speed);
    Routine Relax();
    Routine ShowLuckBubble(float delay);
    void OnBackToMain();
    void OnManagerLvUp(const EventArgs& args);

    std::vector<Ref<GameObject>> meshes;         // one for each level
    std::vector<Ref<BoxCollider>> netBoxCollider;  // its objects are switched on to catch
    Ref<ClipPlayer> netAnimation;
    Ref<NetFishWorkerManagerCom> workerManager;
    DialogBubbleInfo _bubbleInfo;
    float animationSpeed = 1, _rewardTimeBuff = 1;
    int _currentLv = 0;  // from 0
    bool _pauseState = false, _gamePlayed = false, _levelChanged = false, _dialogShowed = false;
    State _currentState{};
};

#pragma once
// The crew that pulls the net, as many pairs as the net needs. After each pull one of them shows what he thinks of the catch.
#include "engine/scene/Object.h"

class ClipPlayer;
class EventArgs;

class NetFishWorkerManagerCom : public Component {
    REFLECTED
public:
    void SetLv(int lv);  // of the net, from 0
    const std::vector<ClipPlayer*>& GetActivatedWorker() const { return _activatedWorkers; }
    void Awake() override;

private:
    void UpdateActivatedWorker();
    void PlayEmoji(int index);  // over one of them
    void OnNetFishGameCaught(const EventArgs& args);
    std::vector<Ref<ClipPlayer>> leftWorkerList, rightWorkerList;  // pair by pair
    std::vector<ClipPlayer*> _activatedWorkers;
    double quietUntil_ = 0;
};

#include "events/netfish/NetFishNetCom.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishWorkerManagerCom.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/PlayerModel.h"
#include "ui/management/ManagerRoastPanel.h"
#include "world/logistics/WorkerBaseCom.h"

FIELDS_OF(NetFishNetCom, Component, meshes, netBoxCollider, netAnimation, workerManager)

static int LevelOf(eManagerType type) {
    ManagerModel* manager = Player().GetManagerAt(type, 0);
    return manager ? manager->GetLv() : 0;
}

void NetFishNetCom::Initialize() {
    SetNetLv(Player().GetNetFishLinesLevel());
    EvtDispatcher::AddListener(Events::OnManagerLvChange, {this, &NetFishNetCom::OnManagerLvUp});
    Relax();
    _bubbleInfo.Icon = "ManagerTC/ic_skill_node_leaf";
    _bubbleInfo.IsFirst = true;
    _bubbleInfo.target = ExpansionMethod::GetRandomElement(workerManager->GetActivatedWorker())->Object();
    _bubbleInfo.offset = {0, 3.7f, 0};
    _bubbleInfo.Scale = 0.5f;
    _bubbleInfo.onTap = {this, [this] {
                             ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::NetFishLuck, false, WorkerBaseCom::PortraitOf(*_bubbleInfo.target));
                         }};
}

// ---------------------------------------------------------------- look
void NetFishNetCom::SetNetLv(int lv) {
    // Factor of the net's width for each level of the ropes' manager. At levels that bring a larger net, the factor is 1 again.
    static const std::vector<float> ScaleList{1, 1.2f, 1, 1.1f, 1.2f, 1.3f, 1, 1.1f, 1.2f, 1.3f, 1.4f};
    _currentLv = std::clamp(lv, 1, int(meshes.size())) - 1;
    for (int i = 0; i < int(meshes.size()); ++i) meshes[size_t(i)]->SetActive(i == _currentLv);
    workerManager->SetLv(_currentLv);
    constexpr float DrawnFor = 7;  // metres; the net's model fits a catching box of this width
    netAnimation->Object()->SetLocalScale({netBoxCollider.at(size_t(_currentLv))->Size().x / DrawnFor, 1, 1});
    Object()->SetLocalScale({LevelTable::Entry(ScaleList, LevelOf(eManagerType::NetFishLines)), 1, 1});
}

// [manager]
void NetFishNetCom::OnManagerLvUp(const EventArgs& args) {
    auto* manager = args.Get<ManagerModel*>(0);
    if (manager && manager->Type() == eManagerType::NetFishLines) SetNetLv(Player().GetNetFishLinesLevel());
}

// ---------------------------------------------------------------- a pull
float NetFishNetCom::PullingSpeed() const {
    constexpr float PullingAnimationBaseSpeed = 1.111111f;
    return animationSpeed * PullingAnimationBaseSpeed * _rewardTimeBuff;
}

float NetFishNetCom::Pull() {
    float speed = PullingSpeed();
    std::vector<ClipPlayer*> all = workerManager->GetActivatedWorker();
    all.push_back(netAnimation.Get());
    for (ClipPlayer* clips : all) {
        clips->Play(NetAnimationName, speed);
        clips->Queue(NetIdleAnimationName);
    }
    Catch(speed);
    return netAnimation->Length(NetAnimationName) / speed;
}

// Activates the net's catching box for 0.1 seconds. There are two separate waits, so that the box stays active for at least one frame, even
// if frames are slow.
Routine NetFishNetCom::Catch(float speed) {
    Ref<GameObject> box = netBoxCollider.at(size_t(_currentLv))->Object();
    co_await Seconds(0.3f / speed);
    pullingBefore();
    if (!_pauseState) box->SetActive(true);
    co_await Seconds(0.1f);
    box->SetActive(false);
    pullingOver();
}

void NetFishNetCom::Pause(bool state) {
    _pauseState = state;
    std::vector<ClipPlayer*> all = workerManager->GetActivatedWorker();
    all.push_back(netAnimation.Get());
    for (ClipPlayer* clips : all) clips->SetSpeed(state ? 0 : clips->IsPlaying(NetAnimationName) ? PullingSpeed() : 1);
}

void NetFishNetCom::OnGameStateChange(State state) {
    _currentState = state;
    if (state == State::Reward) _rewardTimeBuff = 1.5f;
    if (state == State::Playing) EvtDispatcher::Trigger(Events::OnRemoveDialogBubble, {_bubbleInfo.Id});
    if (state != State::Idle) return;
    _rewardTimeBuff = 1;
    _gamePlayed = true;
    ShowLuckBubble(1.01f);
}

// ---------------------------------------------------------------- between rounds
Routine NetFishNetCom::Relax() {
    static const std::vector<std::string> RelaxAnimations{"animation_stretch", "animation_twist", "animation_doze", "animation_doze_1"};
    for (;;) {
        co_await Seconds(Random::Shared().Range(4.0f, 6.0f));
        if (_pauseState || _currentState != State::Idle) continue;
        ClipPlayer* worker = ExpansionMethod::GetRandomElement(workerManager->GetActivatedWorker());
        worker->Play(ExpansionMethod::GetRandomElement(RelaxAnimations), 1, 0.1f);
        worker->Queue(NetIdleAnimationName);
    }
}

void NetFishNetCom::OnLevelUp() {
    _levelChanged = true;
    ShowLuckBubble(0.01f);
}

// Shows the bubble that suggests upgrading the luck manager. The bubble appears when the player next returns from a panel, at most once in
// each visit to the lagoon, and six times in all. It no longer appears when the manager has reached level 10.
Routine NetFishNetCom::ShowLuckBubble(float delay) {
    constexpr int BestLuck = 10, MaxTimes = 6;
    if (_dialogShowed || !(_gamePlayed || _levelChanged)) co_return;
    if (LevelOf(eManagerType::NetFishLucky) >= BestLuck || NetFishModel::Inst().LuckBubbleShowTimes() >= MaxTimes) co_return;
    _dialogShowed = true;
    co_await Seconds(delay);
    EvtDispatcher::AddListener(Events::OnBackToMain, {this, &NetFishNetCom::OnBackToMain});
}

void NetFishNetCom::OnBackToMain() {
    EvtDispatcher::RemoveListener(Events::OnBackToMain, {this, &NetFishNetCom::OnBackToMain});
    EvtDispatcher::Trigger(Events::OnAddDialogBubble, {&_bubbleInfo});
    NetFishModel::Inst().SetLuckBubbleShowTimes(NetFishModel::Inst().LuckBubbleShowTimes() + 1);
}

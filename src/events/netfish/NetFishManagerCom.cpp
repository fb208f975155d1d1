#include "events/netfish/NetFishManagerCom.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/netfish/NetFishClicks.h"
#include "events/netfish/NetFishGenerate.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishNetCom.h"
#include "events/netfish/NetFishPoolCom.h"
#include "events/netfish/NetFishRound.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"
#include "world/presentation/CameraMovementController.h"

FIELDS_OF(NetFishManagerCom, Component, net, generate, pool, cameraTarget, accelParticle, pearlOysterClickCom)

void NetFishManagerCom::Initialize() {
    NetFishing().RefreshCurrentRareFish();
    generate->Initialize({this, &NetFishManagerCom::CheckFish});
    pearlOysterClickCom->Init();
    UpdateFishingSpeed();
    UpdatePoolLv();
    net->Initialize();
    net->pullingBefore.Add({this, &NetFishManagerCom::PullingBefore});
    net->pullingOver.Add({this, &NetFishManagerCom::PullingOver});
    for (const auto& upgrade : NetFishing().GetIncreaseSaveModels()) upgrade->OnLevelUp.Add({net.Get(), &NetFishNetCom::OnLevelUp});
    onGameStateChange.Add({this, &NetFishManagerCom::OnGameStateChange});
    onGameStateChange.Add({generate.Get(), &NetFishGenerate::OnGameStateChanged});
    onGameStateChange.Add({net.Get(), &NetFishNetCom::OnGameStateChange});
    onGameStateChange.Add({pool.Get(), &NetFishPoolCom::OnGameStateChanged});
    NetFishing().GetFishingUpgradeEvent(NetFishModel::UpgradeType::FishingSpeed).Add({this, &NetFishManagerCom::UpdateFishingSpeed});
    NetFishing().GetFishingUpgradeEvent(NetFishModel::UpgradeType::FishGenerateSpeed).Add({this, &NetFishManagerCom::UpdatePoolLv});
    EvtDispatcher::AddListener(Events::OnNetFishClickPull, {this, &NetFishManagerCom::OnNetFishClickPull});
    EvtDispatcher::AddListener(Events::OnNetFishClickPlay, {this, &NetFishManagerCom::OnNetFishClickPlay});
    EvtDispatcher::AddListener(Events::OnNetFishGamePause, {this, &NetFishManagerCom::OnNetFishGamePause});
    EvtDispatcher::AddListener(Events::OnNetFishGameFinish, {this, &NetFishManagerCom::OnGameFinish});
}

void NetFishManagerCom::UpdateFishingSpeed() { net->UpdatePullingSpeed(_fishingSpeed = NetFishing().GetFishingSpeed()); }
void NetFishManagerCom::UpdatePoolLv() { pool->SetPoolLv(NetFishing().GetPoolLevel()); }

void NetFishManagerCom::ChangeState(NetFishState state) {
    _currentState = state;
    onGameStateChange(state);
}

void NetFishManagerCom::OnGameStateChange(NetFishState state) {
    accelParticle->SetActive(state == NetFishState::Reward);
    if (state == NetFishState::Idle) NetFishing().RefreshCurrentRareFish();
}

// ---------------------------------------------------------------- a round
void NetFishManagerCom::OnNetFishClickPlay() {
    if (!IsBusy()) start_ = StartFishing();
}

Routine NetFishManagerCom::StartFishing() {
    ChangeState(NetFishState::Prepare);
    float rush = 0, all = NetFishing().GetGameTime(rush);
    _normalTime = TimeCounter(all - rush, 0);
    _rewardTime = TimeCounter(rush, 0);
    _playingRecordFish.clear();
    if (auto* camera = CameraMovementController::inst()) camera->LockOnElement(cameraTarget.Get());
    CameraMovementController::ZoomCtr(false, 0.42f, 0.5f);
    co_await Seconds(0.6f);
    _currentState = NetFishState::Playing;
    EvtDispatcher::Trigger(Events::OnNetFishGameStart);
    onGameStateChange(_currentState);
}

bool NetFishManagerCom::IsTimeUp() const { return _normalTime.IsFinish() && _rewardTime.IsFinish(); }

// If the time ends during a pull, the round continues until the pull's catch is counted.
void NetFishManagerCom::Update() {
    if (Mgr::uiMgr()) PauseBehindPanels();
    if (_isPause) return;
    if (_currentState == NetFishState::Playing) {
        _normalTime.Step(Clock::Delta());
        if (_normalTime.IsFinish() && _rewardTime.MaxTime() > 0) ChangeState(NetFishState::Reward);
    }
    if (_currentState == NetFishState::Reward) _rewardTime.Step(Clock::Delta());
    if (IsFishing() && IsTimeUp() && !isNetOut_) EvtDispatcher::Trigger(Events::OnNetFishGameFinish);
}

// Called when the time is up or the player leaves the round. The player owns the rewards from here on.
void NetFishManagerCom::OnGameFinish() {
    if (_currentState == NetFishState::Idle) return;
    start_.Stop();
    settled_ = std::make_shared<NetFishRound>(_playingRecordFish);
    settled_->SaveAsOwed();
    ChangeState(NetFishState::Idle);
    if (auto* camera = CameraMovementController::inst()) camera->Unlock();
}

std::shared_ptr<NetFishRound> NetFishManagerCom::TakeRound() {
    pool->Reset();
    return std::exchange(settled_, nullptr);
}

// Panels can also open during a round, for example when the player taps the crab or a manager. Pause the round until the last one has closed.
void NetFishManagerCom::PauseBehindPanels() {
    constexpr int OfWorld = 2;  // the main panel and the top bar
    int panels = Mgr::uiMgr()->CurPanelCount() - int(Service<ITutorials>().IsPanelOpen());
    if (panels == std::exchange(panels_, panels)) return;
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {panels > OfWorld && _currentState != NetFishState::Idle});
}

// [whether the round pauses]
void NetFishManagerCom::OnNetFishGamePause(const EventArgs& args) {
    _isPause = args.Get<bool>(0);
    generate->Pause(_isPause);
    net->Pause(_isPause);
}

// ---------------------------------------------------------------- a pull
void NetFishManagerCom::OnNetFishClickPull() {
    if (IsFishing() && !IsTimeUp() && !pull_.IsRunning()) pull_ = PullingNet();
}

Routine NetFishManagerCom::PullingNet() {
    isNetOut_ = true;
    co_await Seconds(net->Pull());
    co_await Until([this] { return net->GetAnimation().IsPlaying(NetFishNetCom::NetIdleAnimationName); });
}

void NetFishManagerCom::PullingBefore() { _oncePlayingRecordFish.clear(); }

void NetFishManagerCom::CheckFish(NetFishCom& fish) {
    constexpr float Rise = 8, Spread = 2;
    if (_oncePlayingRecordFish.empty()) PlaySound("submarine_move");  // play the sound only for the first fish of this pull
    for (Catch* list : {&_playingRecordFish, &_oncePlayingRecordFish}) ++NetFishModel::EntryOf(*list, fish.Id()).caught;
    Vector3 from = fish.Object()->Position(), pond = pool->GetPoolPosition();
    Vector3 away = from - net->Object()->Position();
    away.y = 0;
    float length = glm::length(away), spread = Random::Shared().Range(0.0f, Spread);
    Vector3 landing = length < 1e-5f ? pond : pond + away / length * spread;
    auto land = [this, flown = &fish] { pool->AddFish(*flown); };
    fish.Fly({(from + pond) * 0.5f + Vector3(0, Rise, 0), landing}, 2 / _fishingSpeed, {this, land});
}

void NetFishManagerCom::PullingOver() {
    isNetOut_ = false;
    EvtDispatcher::Trigger(Events::OnNetFishGameCaught, {std::make_shared<Catch>(_oncePlayingRecordFish)});
}

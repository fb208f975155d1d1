#include "events/aquarium/MonopolyManager.h"

#include "core/DebugMode.h"
#include "data/tables/DicStatic.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/time/Beat.h"
#include "engine/ui/Widget.h"
#include "events/aquarium/MonopolyChestCom.h"
#include "events/shared/DiceCom.h"
#include "events/shared/MonopolyTurntableCom.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "models/OwedRewards.h"

FIELDS_OF(MonopolyManager, Component, monopolyShadow, player, propeller, monopolyCamera, monopolyCanvas, dice, chest, turntable)

using State = AquariumSystem::AquariumState;
// The submarine's position above its square, at rest and while it moves.
static constexpr Vector3 PlayerNormalPosition{0, 1, 0}, PlayerMovePosition{0, 2, 0};

// ---------------------------------------------------------------- setup
void MonopolyManager::Initial(AquariumSystem& system) {
    system_ = &system;
    AquariumBoard& board = system.Board();
    const GameObject& ring = *Need<GameObject>(monopolyShadow.Get(), "Scene_Monopoly_Grid_Shadow");
    if (ring.ChildCount() != board.Count()) {
        Log::Error("Model not match with data.model count:{},data count:{}", ring.ChildCount(), board.Count());
        return;
    }
    for (int i = 0; i < board.Count(); ++i) nodes_.push_back(std::make_unique<MonopolyNode>(MonopolyPartModel{i, board.At(i)}, *ring.Child(i)));
    FitCamera();
    Device::OnScreenChanged().Add({this, &MonopolyManager::FitCamera});
    OnAquariumStateChanged(system.AquariumGameState());
    system.onAquariumStateChanged.Add({this, &MonopolyManager::OnAquariumStateChanged});
    board.SetDice(dice.Get());
    board.onDicePlayed.Add({this, &MonopolyManager::PlayerStep});
    board.onGetTurntableValueIndex.Add({turntable.Get(), &MonopolyTurntableCom::OnGetTurntableValueIndex});
    AquariumModel& model = system.GetAquariumModel();
    model.onMapChanged.Add({this, &MonopolyManager::OnMapChanged});
    model.onGetNewBiologicalAction.Add({this, &MonopolyManager::OnGetNewBiologicalAction});
    model.onBound.Add({this, &MonopolyManager::Rebuild});
    UpdatePropellerSpeed(60);
    Rebuild();
}

void MonopolyManager::Rebuild() {
    AquariumBoard& board = system_->Board();
    walk_.Stop();
    board.SetPlaying(board.IsLandingOwed());
    ShowMap();
    PutPiece();
    if (board.IsLandingOwed()) walk_ = GetNodeReward(board.PlayerIndex());
}

void MonopolyManager::ShowMap() {
    ShowFields();
    chest->SetLv(system_->GetAquariumModel().Map().ChestType);
    PlayChestIdle();
}

void MonopolyManager::ShowFields() {
    for (int i = 0; i < int(nodes_.size()); ++i) {
        Node(i).OnMapChanged({i, system_->Board().At(i)});
        Node(i).SetLevel(system_->GetAquariumModel().Map().ChestType);
    }
    SelectMonopolyPart(system_->Board().PlayerIndex());
}

// The chest stays open when the last map's key is found.
void MonopolyManager::PlayChestIdle() { chest->PlayIdleAnimation(system_->GetAquariumModel().IsLastMap() && system_->Board().IsKeyFound()); }

void MonopolyManager::OnMapChanged(int mapId) {
    DebugLog("Map Changed : {}", mapId);
    ShowMap();
}

void MonopolyManager::OnGetNewBiologicalAction() { ShowFields(); }

void MonopolyManager::PutPiece() {
    Tweens::KillAll(player.Get());
    player->SetLocalScale(Vector3(1));
    player->SetPosition(Node(system_->Board().PlayerIndex()).Position() + PlayerNormalPosition);
    CheckPlayerRotation();
}

// Turn the submarine to the angle for its side of the ring.
void MonopolyManager::CheckPlayerRotation(float seconds) {
    constexpr float PlayerRotation[] = {150, 210, -30, 60};
    int place = system_->Board().PlayerIndex(), side = (place >= 3) + (place >= 7) + (place >= 10);
    Tweens::Rotate(player.Get(), {0, PlayerRotation[side], 0}, seconds);
}

void MonopolyManager::SelectMonopolyPart(int index) {
    for (const auto& node : nodes_) node->SelectIndex(index);
}

void MonopolyManager::UpdatePropellerSpeed(float speed) {
    constexpr float Step = 0.1f;
    spinning_.Kill();
    spinning_ = Tweens::LocalRotate(propeller.Get(), {0, 0, 360}, 360 / speed * Step, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
}

void MonopolyManager::OnAquariumStateChanged(State state) {
    bool isShown = state == State::Monopoly;
    monopolyCamera->SetActive(isShown);
    monopolyCanvas->SetActive(isShown);
}

// Show more above and below on tall screens, so that the ring's full width stays visible.
void MonopolyManager::FitCamera() {
    constexpr float Usual = 1280.0f / 720, Size = 17.5f;
    Vector2 screen = Canvas::ScreenUnits();
    Need<WorldCamera>(monopolyCamera.Get())->SetSize(Size * std::max(1.0f, screen.y / screen.x / Usual));
}

// ---------------------------------------------------------------- a roll
void MonopolyManager::PlayerStep(int step, float waitTime) {
    DebugLog("step:{}", step);
    int to = system_->Board().PlayerIndex(), count = int(nodes_.size());
    walk_.Stop();
    walk_ = PlayerStepEnumerator((to - step % count + count) % count, step, waitTime);
}

Routine MonopolyManager::PlayerStepEnumerator(int from, int step, float waitTime) {
    constexpr float StepTime = 0.15f;
    int count = int(nodes_.size()), to = (from + step) % count;
    Beat beat;
    co_await beat.After(waitTime);
    SelectMonopolyPart(-1);
    Node(to).PreParticle(true);
    UpdatePropellerSpeed(90);
    Tweens::Move(player.Get(), Node(from).Position() + PlayerMovePosition, StepTime).SetEase(Ease::InOutSine);
    co_await beat.After(StepTime);
    for (int i = 1; i <= step; ++i) {
        MonopolyNode& next = Node((from + i) % count);
        Tweens::LookAt(player.Get(), next.Position() + PlayerMovePosition, StepTime);
        Tweens::Move(player.Get(), next.Position() + PlayerMovePosition, StepTime).SetEase(i < step ? Ease::Linear : Ease::InSine);
        Mgr::audioMgr()->PlaySubmarineMove();
        co_await beat.After(StepTime / 2);
        next.Shake();
        co_await beat.After(StepTime / 2);
    }
    CheckPlayerRotation(StepTime);
    Node(to).PreParticle(false);
    SelectMonopolyPart(to);
    Tweens::Move(player.Get(), Node(to).Position() + PlayerNormalPosition, StepTime).SetEase(Ease::InOutSine);
    co_await beat.After(StepTime);
    UpdatePropellerSpeed(60);
    co_await GetNodeReward(to);
}

// ---------------------------------------------------------------- a landing
Routine MonopolyManager::GetNodeReward(int index) {
    AquariumBoard& board = system_->Board();
    bool isKey = board.At(index) == MonopolyRewardTypes::Key;
    if (isKey) Tweens::Scale(player.Get(), 0, 0.25f).SetEase(Ease::InBack);  // the submarine disappears while the chest opens
    co_await Seconds(isKey ? chest->PlayOpenChestAnimation() : 0.1f);
    AquariumBoard::Landing landing = board.GetReward();  // spins the turntable if the square has a star
    if (landing.field == MonopolyRewardTypes::Star) co_await Seconds(turntable->Duration());
    player->SetLocalScale(Vector3(1));
    Node(index).GetReward(landing, {this, [this, landing] { Settle(landing); }});
}

void MonopolyManager::Settle(const AquariumBoard::Landing& landing) {
    OwedRewards::Pay(landing.owed);
    if (landing.field == MonopolyRewardTypes::Star) turntable->PlayStopAnimation();
    if (landing.field == MonopolyRewardTypes::Key) {
        PlayChestIdle();
        system_->Board().NextMap();
    }
    system_->Board().SetPlaying(false);
}

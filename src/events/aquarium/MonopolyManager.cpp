#include "events/aquarium/MonopolyManager.h"

#include "core/OrrinExtension.h"
#include "core/StringUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/aquarium/MonopolyChestCom.h"
#include "events/shared/DiceCom.h"
#include "events/shared/MonopolyTurntableCom.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/OwedRewards.h"
#include "models/Texts.h"
#include "shop/chests/ChestOpenPanel.h"
#include "ui/dialogs/GetNewGemPanel.h"

FIELDS_OF(MonopolyManager, Component, monopolyShadow, player, propeller, monopolyCamera, monopolyCanvas, dice, chest, turntable)

using Square = MonopolyRewardTypes;
using State = AquariumSystem::AquariumState;
static constexpr Vector3 AtRest{0, 1, 0}, Lift{0, 1, 0};

// ---------------------------------------------------------------- building it
void MonopolyManager::Initial(AquariumSystem& system) {
    system_ = &system;
    const GameObject& ring = *Need<GameObject>(monopolyShadow.Get(), "Scene_Monopoly_Grid_Shadow");
    if (ring.ChildCount() != system.Board().Count()) {
        Log::Error("Model not match with data.model count:{},data count:{}", ring.ChildCount(), system.Board().Count());
        return;
    }
    for (GameObject* field : ring.Children()) nodes_.push_back(std::make_unique<MonopolyNode>(*field));
    ShowBoard(system.AquariumGameState() == State::Monopoly);
    system.onAquariumStateChanged.Add({this, [this](State state) { ShowBoard(state == State::Monopoly); }});
    system.Board().SetDice(dice.Get());
    system.Board().onDicePlayed.Add({this, &MonopolyManager::OnDicePlayed});
    system.GetAquariumModel().onMapChanged.Add({this, &MonopolyManager::ShowFields});
    system.GetAquariumModel().onBound.Add({this, &MonopolyManager::Rebuild});
    UpdatePropellerSpeed(60);
    Rebuild();
}

void MonopolyManager::Rebuild() {
    walk_.Stop();
    system_->Board().SetPlaying(system_->Board().IsLandingOwed());
    ShowFields();
    PutPiece();
    if (system_->Board().IsLandingOwed()) walk_ = Land();
}

void MonopolyManager::ShowFields() {
    int chestLevel = system_->GetAquariumModel().Map().ChestType;
    for (size_t i = 0; i < nodes_.size(); ++i) nodes_[i]->Dress(system_->Board().At(int(i)), chestLevel);
    chest->SetLv(chestLevel);
    chest->PlayIdleAnimation(system_->GetAquariumModel().IsLastMap() && system_->Board().IsKeyFound());
    SelectMonopolyPart(system_->Board().Place());
}

void MonopolyManager::PutPiece() {
    Tweens::KillAll(player.Get());
    player->SetActive(true);
    player->SetPosition(Node(system_->Board().Place()).Position() + AtRest);
    CheckPlayerRotation();
}

// It looks along its side of the ring.
void MonopolyManager::CheckPlayerRotation() {
    int place = system_->Board().Place();
    player->SetAngles({0, place < 3 ? 150.0f : place < 7 ? 210.0f : place < 10 ? -30.0f : 60.0f, 0});
}

void MonopolyManager::SelectMonopolyPart(int index) {
    for (size_t i = 0; i < nodes_.size(); ++i) nodes_[i]->ShowItem(int(i) != index);
}

void MonopolyManager::UpdatePropellerSpeed(float speed) {
    constexpr float Step = 0.1f;
    spinning_.Kill();
    spinning_ = Tweens::LocalRotate(propeller.Get(), {0, 0, 360}, 360 / speed * Step, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
}

void MonopolyManager::ShowBoard(bool isShown) {
    monopolyCamera->SetActive(isShown);
    monopolyCanvas->SetActive(isShown);
    if (isShown) FitCamera();
}

// A tall phone sees more above and below, so that the ring's outer fields stay in view.
void MonopolyManager::FitCamera() {
    constexpr float Usual = 1280.0f / 720, Size = 17.5f;
    Vector2 screen = Canvas::ScreenUnits();
    Need<WorldCamera>(monopolyCamera.Get())->SetSize(Size * std::max(1.0f, screen.y / screen.x / Usual));
}

// ---------------------------------------------------------------- a throw
void MonopolyManager::OnDicePlayed(int total, float duration) {
    int to = system_->Board().Place(), count = int(nodes_.size());
    walk_.Stop();
    walk_ = PlayerStep((to - total % count + count) % count, total, duration);
}

Routine MonopolyManager::PlayerStep(int from, int total, float waitTime) {
    constexpr float StepTime = 0.15f;
    int count = int(nodes_.size()), to = (from + total) % count;
    co_await Seconds(waitTime);
    SelectMonopolyPart(-1);
    Node(to).ShowParticle(true);
    UpdatePropellerSpeed(90);
    Tweens::Move(player.Get(), Node(from).Position() + AtRest + Lift, StepTime).SetEase(Ease::InOutSine);
    co_await Seconds(StepTime);
    for (int step = 1; step <= total; ++step) {
        MonopolyNode& next = Node((from + step) % count);
        OrrinExtension::LookAtXZ(player.Get(), next.Position());
        Tweens::Move(player.Get(), next.Position() + AtRest + Lift, StepTime).SetEase(step < total ? Ease::Linear : Ease::InSine);
        Mgr::audioMgr()->PlaySubmarineMove();
        co_await Seconds(StepTime / 2);
        next.Shake();
        co_await Seconds(StepTime / 2);
    }
    CheckPlayerRotation();
    Node(to).ShowParticle(false);
    SelectMonopolyPart(to);
    Tweens::Move(player.Get(), Node(to).Position() + AtRest, StepTime).SetEase(Ease::InOutSine);
    co_await Seconds(StepTime);
    UpdatePropellerSpeed(60);
    co_await Land();
}

// ---------------------------------------------------------------- where it stops
Routine MonopolyManager::Land() {
    AquariumBoard& board = system_->Board();
    bool isKey = board.At(board.Place()) == Square::Key;
    player->SetActive(!isKey);
    co_await Seconds(isKey ? chest->PlayOpenChestAnimation() : 0.1f);
    AquariumBoard::Landing landing = board.Land();
    if (landing.field == Square::Star) {
        turntable->OnGetTurntableValueIndex(landing.slot);
        co_await Seconds(turntable->Duration());
    }
    player->SetActive(true);
    Show(landing);
}

// What was won is owed already; it is paid when the player has seen it.
void MonopolyManager::Show(const AquariumBoard::Landing& landing) {
    using Data = GetNewGemPanel::NewGemPanelData;
    std::string title = Localized("Common_GetRewards");
    GetNewGemPanel* panel = nullptr;
    if (landing.animal != AquariumBiologicalTypes::None) {
        panel = GetNewGemPanel::OpenPanel(Data::GetNewItemUnlockPanelData(title, AquariumModel::NameOf(landing.animal), AquariumModel::GetBiologicalSprite(landing.animal, false)));
    } else if (landing.coins > 0) {
        panel = GetNewGemPanel::OpenPanel(Data::GetAddOldItemPanelData(title, "+" + StringUtils::GetNumStr(landing.coins), "Shop/aquariummoney_01", "Common/ic_aquarium_coin"));
    } else {
        OwedRewards::Pay(landing.owed);
        if (auto* cask = Mgr::uiMgr()->Get<ChestOpenPanel>()) {
            cask->over = {this, [this, landing] { Settle(landing); }};
            return;
        }
    }
    if (panel) panel->OnPanelClose.push_back({this, [this, landing] { Settle(landing); }});
    else Settle(landing);
}

void MonopolyManager::Settle(const AquariumBoard::Landing& landing) {
    OwedRewards::Pay(landing.owed);
    if (landing.field == Square::Star) turntable->PlayStopAnimation();
    if (landing.field == Square::Key) system_->Board().NextMap();
    ShowFields();
    system_->Board().SetPlaying(false);
}

#include "world/production/MachineWorkCom.h"

#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/ArtNames.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(MachineWorkCom, Component)
FIELDS_OF(MachineAnimEventsCom, Component)

static constexpr float Served = 0.94f;  // by default, the crate is shown after this share of the cycle

// Plays a clip so that whole repetitions take `seconds`, as near to its usual speed as possible.
static void PlayFor(ClipPlayer* clips, const char* clip, float seconds) {
    float length = clips ? clips->Length(clip) : 0;
    if (length > 0 && seconds > 0) clips->Play(clip, std::max(1.0f, std::round(seconds / length)) * length / seconds, 0.2f);
}

void MachineWorkCom::Begin(const Cycle& cycle) {
    End();
    look_ = cycle.look;
    worker_ = cycle.worker;
    made_ = cycle.made;
    seconds_ = cycle.seconds;
    model_ = "food_" + ArtName(cycle.seafood);
    PlayFor(look_->Get<ClipPlayer>(), "work", seconds_);
    if (cycle.held == 0) ShowFood("");
    run_ = Run(WorkOf(cycle.seafood, cycle.appearanceLevel, cycle.isManager), cycle.held / cycle.seconds);
}

void MachineWorkCom::End() {
    run_.Stop();
    if (food_) food_->SetActive(false);
    if (flies_) flies_->Stop();
    flies_ = nullptr;
    if (worker_) worker_->StopWork();
    TakeDown("");
    if (auto* clips = look_ ? look_->Get<ClipPlayer>() : nullptr; clips && clips->Has("idle")) clips->Play("idle", 1, 0.2f);
    if (look_) ChangeGlassColor(false);
}

// Each step lasts until the next one of its kind. Steps that begin while the worker still holds the catch are delayed until it is on the board.
Routine MachineWorkCom::Run(std::vector<WorkStep> steps, float held) {
    if (held > 0) {
        co_await Seconds(held * seconds_);
        worker_->PutGoOnBoard();
        ShowFood("");
    }
    if (steps.back().kind != WorkStep::Crate) steps.push_back({WorkStep::Crate, "", Served});
    float now = held;
    for (size_t i = 0; i < steps.size(); ++i) {
        const WorkStep& step = steps[i];
        if (step.at > now) co_await Seconds((step.at - now) * seconds_);
        now = std::max(now, step.at);
        auto next = std::find_if(steps.begin() + std::ptrdiff_t(i) + 1, steps.end(), [&](const WorkStep& other) { return other.kind == step.kind; });
        Show(step, ((next == steps.end() ? 1 : next->at) - now) * seconds_);
    }
}

void MachineWorkCom::Show(const WorkStep& step, float seconds) {
    if (!look_) return;
    switch (step.kind) {
        case WorkStep::Worker:
            if (worker_) worker_->ShowWork(step.what, step.tool, seconds);
            return TakeDown(step.tool);
        case WorkStep::RightHand:
        case WorkStep::LeftHand:
            if (worker_) worker_->HoldTool(step.what, step.kind == WorkStep::LeftHand);
            return;
        case WorkStep::Crate: return Serve();
        case WorkStep::Machine: return PlayFor(look_->Get<ClipPlayer>(), step.what, seconds);
        case WorkStep::Food: return ShowFood(step.what);
        case WorkStep::Effect:
            if (flies_) flies_->Stop();
            flies_ = Effect(step.what, step.place);
            if (flies_) flies_->Play();
    }
}

// Hides a tool that hangs on the machine while the worker uses it.
void MachineWorkCom::TakeDown(const char* tool) {
    if (hiddenTool_) hiddenTool_->SetActive(true);
    hiddenTool_ = look_ && *tool ? look_->Find(tool) : nullptr;
    if (hiddenTool_) hiddenTool_->SetActive(false);
}

// ---------------------------------------------------------------- board
// The board is in front of the worker's place at the machine.
Vector3 MachineWorkCom::Board() const { return look_->Find("workPos")->LocalPosition() + Vector3(0, 0.76f, 0.95f); }

static void Pop(GameObject* thing) {
    thing->SetLocalScale(Vector3(0.6f));
    Tweens::Scale(thing, 1, 0.25f).SetEase(Ease::OutBack, 2.5f);
}

void MachineWorkCom::ShowFood(const std::string& state) {
    if (!food_) {
        food_ = GameObject::Create("Food", look_.Get());
        food_->Add<Model>();
    }
    food_->SetParent(look_.Get(), false);
    food_->SetLocalPosition(Board());
    food_->Get<Model>()->SetModel(state.empty() ? model_ : fmt::format("{}_{}", model_, state));
    food_->SetActive(true);
    Pop(food_.Get());
}

// Shows the finished crate on the board, where the worker takes it.
void MachineWorkCom::Serve() {
    food_->SetActive(false);
    if (!made_ || !look_) return;
    made_->Object()->SetPosition(look_->ToWorld(Board()));
    made_->Object()->SetActive(true);
    Pop(made_->Object());
}

// ---------------------------------------------------------------- effects
// Each effect is built once and used again.
Particles* MachineWorkCom::Effect(const std::string& name, Vector3 place) {
    if (name.empty()) return nullptr;
    GameObject* effect = Object()->Find(name);
    const Template* shape = effect ? nullptr : Mgr::resourcesMgr()->GetPrefab(eAssetType::Effect, name);
    if (shape) effect = shape->Build(Object());
    if (!effect) return nullptr;
    effect->SetName(name);
    effect->SetLocalPosition(place);
    return effect->Get<Particles>();
}

Routine MachineWorkCom::Puff(std::string effect, Vector3 place) {
    Ref<Particles> cloud = Effect(effect, place);
    if (!cloud) co_return;
    cloud->Play();
    co_await Seconds(0.4f);
    if (cloud) cloud->Stop();
}

void MachineWorkCom::IceBreak() {
    if (!run_.IsRunning()) return;
    Puff("SmokeExplosionWhite", Board());
    ShowFood("cut");
}
void MachineWorkCom::PlayFire() { Puff("FireEffect", OverTheGrill()); }

void MachineWorkCom::ChangeGlassColor(bool put) {
    GameObject* window = look_ ? look_->Find("Window") : nullptr;
    if (window) window->Get<Model>()->SetTint(put ? Color{1, 0.72f, 0.3f, 1} : Color{1, 1, 1, 1});
}

void MachineAnimEventsCom::OnClipEvent(const std::string& event) {
    auto* work = Object()->GetInParent<MachineWorkCom>();
    if (!work) return;
    if (event == "IceBreak") work->IceBreak();
    else if (event == "PlayFire") work->PlayFire();
    else if (event == "PutLobster" || event == "GetLobster") work->ChangeGlassColor(event == "PutLobster");
}

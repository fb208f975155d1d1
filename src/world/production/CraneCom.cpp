#include "world/production/CraneCom.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/MovingPart.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/time/Beat.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"
#include "models/interfaces/ITutorials.h"
#include "models/PlayerModel.h"
#include "world/production/ArtNames.h"

FIELDS_OF(CraneCom, Component)

void CraneCom::Init(WharfModel* wharf, GameObject* crane) {
    if (!crane) return Log::Error("Not set carne object");
    wharf_ = wharf;
    crane_ = crane;
    // In the starter harbour, ship and hopper are in other directions from the crane.
    if (wharf->GetGameType() == GameType::Normal && DataStatic::player()->GetCurrentChapterUseIndex() == 0) {
        overShip_ = 30;
        overHopper_ = -171;
    }
    EvtDispatcher::AddListener(Events::OnShipStop, {this, &CraneCom::Catch});
}

// [ship, fish, fish to show]
void CraneCom::Catch(const EventArgs& args) {
    if (args.Get<int>(0) != int(wharf_->GetWharfIndex())) return;
    caught_ = args.Get<int>(2);
    work_.Stop();
    work_ = Unload();
}

// A resting crane is a single model, which is faster to draw. While it works, it has an object for each moving part.
static GameObject* AddPart(GameObject* to, const char* name) {
    GameObject* part = GameObject::Create(name, to);
    part->Add<MovingPart>();
    return part;
}
void CraneCom::TakeApart() {
    if (rotor_) rotor_->Destroy();
    rotor_ = AddPart(crane_.Get(), "Rotor");
    wire_ = AddPart(rotor_.Get(), "Wire");
    hook_ = AddPart(rotor_.Get(), "Hook");
    wireEnd_ = wire_->ToLocal(hook_->Position());
    net_ = GameObject::Create("Net", hook_.Get());
    net_->SetActive(false);
    auto* net = net_->Add<Model>();
    net->SetModel("net_" + ArtName(wharf_->GetGenerateSeafoodType()));
    for (int i = caught_ + 1;; ++i) {  // hide all but `caught_` fish
        std::string fish = fmt::format("Fish{}", i);
        if (!net->File() || net->File()->FindPart(fish) < 0) break;
        AddPart(net_.Get(), fish.c_str())->SetActive(false);
    }
}

Routine CraneCom::Unload() {
    Beat beat;  // keeps exact times: ship and hopper don't wait for the crane
    TakeApart();
    Swing(overShip_, 1);
    co_await beat.After(1);
    Lower(11, CatchDelay - 1);
    co_await beat.After(CatchDelay - 1);
    net_->SetActive(true);
    net_->SetLocalScale(Vector3(0.3f));
    Tweens::Scale(net_.Get(), 1, 0.25f).SetEase(Ease::OutBack);
    Lower(0.1f, 1.1f);  // fast, because the ship is about to leave
    co_await beat.After(1.3f);
    Swing(overHopper_, 3.3f);
    co_await beat.After(3.3f);
    Lower(2, 0.3f);
    co_await beat.After(0.3f);
    Drop();
    Lower(1, 0.3f);
    co_await beat.After(0.3f);
    Swing(0, 2);
    co_await beat.After(0.2f);
    if (!Service<ITutorials>().HasFinishNewerTutorial()) EvtDispatcher::Trigger(Events::OnTutorialFishStart);
    co_await beat.After(1.8f);
    rotor_->Destroy();
}

// Drops the catch into the hopper, which then shows it.
void CraneCom::Drop() {
    constexpr float Depth = 2.6f, Fall = 0.35f;
    GameObject* net = net_.Get();
    net->SetParent(crane_.Get());
    Tweens::ShrinkAway(net, Fall).SetEase(Ease::InCubic);
    Tweens::Move(net, net->Position() - Vector3(0, Depth, 0), Fall).SetEase(Ease::InQuad);
}

void CraneCom::Swing(float angle, float seconds) { Tweens::LocalRotate(rotor_.Get(), {0, angle, 0}, seconds).SetEase(Ease::InOutSine); }
void CraneCom::Lower(float length, float seconds) { Tweens::Scale(wire_.Get(), {1, length, 1}, seconds).SetEase(Ease::InOutSine); }

// The hook stays at the end of the wire, whose length changes.
void CraneCom::LateUpdate() {
    if (hook_) hook_->SetPosition(wire_->ToWorld(wireEnd_));
}

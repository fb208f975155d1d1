#include "ui/pieces/FlightTarget.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Beat.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Fingers.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/UIPanelTweenCtrl.h"
#include "models/Sounds.h"
#include "models/interfaces/IRewardedVideos.h"
#include "ui/pieces/Attention.h"

FIELDS_OF(FlightTarget, Component, kind_, flies_, bumps_)

namespace {
struct Targets {
    std::vector<Ref<FlightTarget>> shown;
};
std::vector<Ref<FlightTarget>>& Shown() { return Context::Of<Targets>().shown; }
}  // namespace

FlightTarget* FlightTarget::Of(ePropId kind) {
    auto& shown = Shown();
    for (size_t i = shown.size(); i-- > 0;)
        if (shown[i] && shown[i]->kind_ == kind) return shown[i].Get();
    return nullptr;
}

// Pictures fly on the highest panel that has a counter. On the target's own panel, another panel might cover them.
static GameObject* FlightLayer() {
    const Canvas* highest = nullptr;
    for (const auto& target : Shown())
        if (const Canvas* canvas = target ? target->Object()->GetInParent<Canvas>() : nullptr; canvas && (!highest || canvas->SortOrder() > highest->SortOrder())) highest = canvas;
    return highest ? highest->Object() : nullptr;
}

void FlightTarget::OnEnable() { Shown().push_back(this); }
void FlightTarget::OnDisable() {
    std::erase_if(Shown(), [this](const Ref<FlightTarget>& target) { return !target || target == this; });
}

void FlightTarget::FlyToCounter(Winnings what, Vector3 from, int count) {
    if (FlightTarget* counter = Of(what.Kind())) counter->Fly(from, count, {}, {}, std::move(what));
    else what.Land();
}

std::string FlightTarget::Picture() const {
    const Image* own = Object()->Get<Image>();
    return flies_.empty() && own ? own->SpriteName() : flies_;
}

void FlightTarget::Fly(Vector3 from, int count, Callback<void()> onLanded, std::vector<std::string> pictures, Winnings what) {
    if (pictures.empty()) pictures.push_back(Picture());
    if (from == Vector3(0)) from = Vector3(Pointers::TapPosition().value_or(Vector2(0)), 0);
    CreateResourceEffect(from, count, std::move(onLanded), std::move(pictures), std::move(what));
}

// Whether a video or a full-screen panel covers the counter. The rewards wait until it is visible.
bool FlightTarget::IsHidden() const {
    const Canvas* bar = Object()->GetInParent<Canvas>();
    return Service<IRewardedVideos>().IsOnScreen() || std::ranges::any_of(Mgr::uiMgr()->GetUIRoot()->Children(), [bar](const GameObject* panel) {
               const Canvas* canvas = panel->Get<Canvas>();
               return canvas && canvas->SortOrder() > bar->SortOrder() && panel->Name() != CFramework::UIPanelTweenCtrl::Leaving && CFramework::UIPanelTweenCtrl::IsScreen(*panel);
           });
}

Routine FlightTarget::CreateResourceEffect(Vector3 from, int count, Callback<void()> onLanded, std::vector<std::string> pictures, Winnings what) {
    do co_await NextFrame();
    while (IsHidden());
    if (what.AreShownElsewhere()) {  // another panel already shows these rewards
        what = {};
        count = 0;
    }
    if (count > 0) PlayCoinSound();
    Beat beat;
    for (int i = 0; i < count; ++i) {
        co_await beat.After(0.02f);
        CreateCoinAnim(from, pictures[size_t(i) * pictures.size() / size_t(count)], *Object(), bumps_ ? *bumps_ : *Object());
    }
    co_await beat.After(float(count) * 0.05f + 0.3f);
    what.Land();
    onLanded();
}

void FlightTarget::Pay(GameObject& goods, int count) {
    for (int i = 0; i < count; ++i) CreateCoinAnim(Object()->Position(), Picture(), goods, goods, 0.04f * float(i));
}

void FlightTarget::CreateCoinAnim(Vector3 from, const std::string& picture, GameObject& to, GameObject& capsule, float delay) {
    constexpr float Half = 0.5f;  // seconds for each of the two movements
    GameObject* sky = FlightLayer();
    if (!sky) return;
    GameObject* piece = GameObject::Create("Flying", sky);
    piece->SetLayer(to.Layer());
    piece->MakeRect()->SetSize(Vector2(62));  // as large as the top bar's coin, because some targets are much larger
    auto* image = piece->Add<Image>();
    image->SetSprite(picture);
    image->SetPreserveAspect(true);
    image->SetTakesTouches(false);

    Random& random = Random::Shared();
    piece->SetLocalAngles({0, 0, random.Range(-90.0f, 90.0f)});
    Vector3 start = sky->ToLocal(from);
    piece->SetLocalPosition(start);
    Vector2 spread = random.InsideUnitCircle() * Vector2(150, 200);
    Sequence way;
    way.AppendPause(delay);
    way.Append(Tweens::LocalMove(piece, start + Vector3(spread, 0), Half));
    way.Append(Tweens::LocalMove(piece, sky->ToLocal(to.Position()), Half).SetEase(Ease::InCubic));  // slows down in the middle, then accelerates
    // The picture owns this callback, because the counter's panel may close first.
    way.OnComplete({piece, [piece, bumps = Ref<GameObject>(&capsule)] {
                        piece->Destroy();
                        if (bumps && !Tweens::IsTweening(bumps.Get())) Attention::Swell(*bumps, 1.1f);
                    }});
}

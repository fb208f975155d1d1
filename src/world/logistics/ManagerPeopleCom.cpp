#include "world/logistics/ManagerPeopleCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/interfaces/ITutorials.h"
#include "models/PlayerModel.h"
#include "ui/dialogs/DetailsPanel.h"
#include "world/logistics/ManagersCtrlCom.h"
#include "world/logistics/UncrowdedPosition.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(ManagerPeopleCom, Component, targetMovePoint_)

static constexpr int Sells = 4;  // number of the pose in which a seller praises goods

void ManagerPeopleCom::SetAreaMove() {
    isStroller_ = AppStatic().GameType != GameType::Normal || DataStatic::player()->GetCurrentChapterUseIndex() > 0;
}

// A scene may have more posts than managers; those without a manager take no taps.
void ManagerPeopleCom::Awake() {
    if (!manager_) SetTakesTaps(false);
}

void ManagerPeopleCom::Init(ManagerModel* manager) {
    if (manager_ || !manager) return;
    manager_ = manager;
    managerId = manager->GetId();
    Name = manager->GetName();
    for (Events event : {Events::OnUnlockManager, Events::OnTutorialFinish, Events::OnWharfUnlock})
        EvtDispatcher::AddListener(event, {this, &ManagerPeopleCom::OnUnlockManager});
    OnUnlockManager();
}

// ---------------------------------------------------------------- hired or not
void ManagerPeopleCom::OnUnlockManager() {
    if (worker_) return;
    if (!manager_->IsUnlocked()) return ShowPlace();
    SetTakesTaps(true);
    Need<GameObject>(Object(), "WireFrame")->SetActive(false);
    Need<GameObject>(Object(), "Body")->SetActive(true);
    worker_ = Need<WorkerBaseCom>(Object());
    worker_->Init(0);
    worker_->ChangeCurrentCharacter(manager_->GetModelName());
    worker_->ShowManagerEffect();
    if (!isStill_) RunDailyLife();
}

// Whether a grey character can be shown until the manager is hired. False for the managers of belt speed, orders, the sailing adventure and
// most event worlds. It is true in the Christmas village, but ShowPlace() shows no grey character there.
bool ManagerPeopleCom::IsAwaited() const {
    eManagerType type = manager_->Type();
    bool isOfAnEvent = (type >= eManagerType::SailingCaptain && type <= eManagerType::Aquarium) || type >= eManagerType::LegoLand;
    return !isOfAnEvent && !manager_->IsWareHouseManager();
}

void ManagerPeopleCom::ShowPlace() {
    bool isShown = IsAwaited() && Service<ITutorials>().HasFinishShopTutorial() && DataStatic::player()->CanDrawnCards(manager_.Get());
    auto* character = Need<Model>(Object(), "WireFrame");
    character->Object()->SetActive(isShown);
    SetTakesTaps(isShown);
    character->SetModel(manager_->GetModelName());
    character->SetGrey(true);
    character->SetTint({1.25f, 1.25f, 1.25f, 1});
}

// Posts at which nobody is visible take no taps.
void ManagerPeopleCom::SetTakesTaps(bool on) {
    if (auto* box = Object()->Get<BoxCollider>()) box->SetEnabled(on);
}

void ManagerPeopleCom::OnClick() {
    if (!manager_ || !Service<ITutorials>().HasFinishShopTutorial()) return;
    if (manager_->IsUnlocked() || IsAwaited()) DetailsPanel::AddDetailPanel(*manager_);
}

// ---------------------------------------------------------------- daily life
Routine ManagerPeopleCom::RunDailyLife() {
    Vector3 post = Object()->Position(), away = post + targetMovePoint_;
    float angle = Object()->LocalAngles().y;
    if (isStroller_) worker_->GetAgent()->SetAvoidance(NavAgent::Avoidance::Medium);
    for (bool isAway = false;;) {
        co_await Seconds(Random::Shared().Range(5.0f, 10.0f));
        if (moving_ || DataStatic::isSceneChange()) continue;
        if (isStroller_) {
            const auto* all = Object()->GetInParent<ManagersCtrlCom>();
            co_await worker_->Walk(UncrowdedPosition(all ? *all->Object() : *Object(), *worker_->GetAgent(), [this] { return RandomAreaPoint(); }));
            ShowMood();
            continue;
        }
        if (isWalker_) {
            isAway = !isAway;
            co_await worker_->Walk(isAway ? away : post);
            if (moving_) continue;  // other code moves the manager now
            co_await worker_->Turn(angle, 0.3f);
        }
        Pose(manager_->Type() == eManagerType::Selling ? Sells : Random::Shared().Range(1, 4));
    }
}

Routine ManagerPeopleCom::ChristmasInitSellPlayer() {
    constexpr float Gap = 10;
    constexpr int Often = 69;  // percent chance that the seller praises goods now
    worker_ = Need<WorkerBaseCom>(Object());
    worker_->Init(0);
    co_await Seconds(Random::Shared().Range(5.0f, 12.0f));
    for (;; co_await Seconds(Gap))
        if (Random::Shared().Range(0, 100) < Often) Pose(Sells);
}

void ManagerPeopleCom::Pose(int number) {
    worker_->TriggerAnim(fmt::format("animation_Manager{}", number), 1, true);
    ShowMood();
}
void ManagerPeopleCom::ShowMood() {
    if (auto* mood = Object()->Get<EmojiCom>()) mood->PlayRandomEmoji();
}

// A random point near a corner of `area_`: both its x and its z are outside the range of `limit_`.
Vector3 ManagerPeopleCom::RandomAreaPoint() const {
    auto pick = [](float least, float from, float to, float most) {
        Random& random = Random::Shared();
        return random.Range(0.0f, 1.0f) > 0.5f ? random.Range(least, from) : random.Range(to, most);
    };
    return {pick(area_.x, limit_.x, limit_.z, area_.z), 0, pick(area_.y, limit_.y, limit_.w, area_.w)};
}

#include "world/market/ResidentCom.h"

#include "core/pools/GameObjectPool.h"
#include "engine/Context.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Hop.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/logistics/UncrowdedPosition.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/presentation/EmojiCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(ResidentCom, WorkerBaseCom)

static const std::string Kind = "Resident";
static const char* const Looks[] = {"granny_1", "granny_2", "granny_3", "lady_1", "lady_2", "lady_3",  "lady_4",
                                    "gent_1",   "gent_2",   "gent_3",   "gent_4", "child_1", "child_2", "child_3"};
namespace {
struct GuidedRestaurant {
    Ref<RestaurantMainCom> restaurant;  // the restaurant whose first guest has come
};
}  // namespace

// ---------------------------------------------------------------- visit
struct ResidentCom::Outing : BaseState {
    Outing(ResidentCom& resident, Vector3 square) : resident_(resident), square_(square) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    Routine Run() {
        co_await Seconds(resident_.isOnTutorial ? 0.1f : Random::Shared().Range(0.1f, 1.0f));
        if (DataStatic::isSceneChange() || resident_.IsGone()) co_return;  // the world has just been cleared
        resident_.SetOff();
        co_await resident_.ComeOut(resident_.inside_);
        co_await resident_.Walk(resident_.isOnTutorial ? square_ : PositionNear(square_));
        if (resident_.IsActiveAndEnabled()) resident_.Arrive();  // an inactive resident is already at home
    }
    ResidentCom& resident_;
    Vector3 square_;
};

std::string ResidentCom::RandomLook() { return fmt::format("guest_{}", Looks[Random::Shared().Range(0, int(std::size(Looks)))]); }

ResidentCom* ResidentCom::TakeResident() {
    auto& pools = CFramework::PoolManager::inst();
    if (!pools.HasPool(Kind)) pools.AddPool(Kind, Templates::Find("World", Kind));
    GameObject* object = pools.Spawn(Kind);
    auto* resident = object ? object->Get<ResidentCom>() : nullptr;
    if (!resident) return nullptr;
    if (!std::exchange(resident->isKnown_, true)) resident->Init(0);
    resident->ChangeCurrentCharacter(RandomLook());
    return resident;
}

void ResidentCom::Visit(MarketRoomModel& house, Vector3 inside, Vector3 door, Vector3 square) {
    house_ = &house;
    inside_ = inside;
    door_ = door;
    canInside_ = true;
    Object()->SetActive(false);  // still in the house
    ChangeState(std::make_shared<Outing>(*this, square));
}

// Residents avoid others on the way to the square.
void ResidentCom::SetOff() {
    if (isOnTutorial) EvtDispatcher::Trigger(Events::OnTutorialMarketManAdd);
    Object()->SetPosition(door_);
    Object()->SetActive(true);
    AvoidOthers();
}

void ResidentCom::AvoidOthers() {
    GetAgent()->SetAvoidance(NavAgent::Avoidance::Low);
    GetAgent()->SetRadius(0.2f);
}

void ResidentCom::Arrive() {
    PlayerModel& player = *DataStatic::player();
    bool hasMarket = player.GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock;
    bool hasRestaurant = player.GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock;
    goal_ = hasRestaurant && (!hasMarket || Random::Shared().Range(0, 2) == 1) ? HouseType::Restaurant : HouseType::Market;
    // The restaurant's tutorial shows the first guest. Until it is finished, other residents don't eat there.
    if (hasRestaurant && !Service<ITutorials>().HasFinishResantTutorial()) {
        Ref<RestaurantMainCom> restaurant = Scenes::FindFirst<RestaurantMainCom>();  // a new object each time the player enters the harbour
        bool isFirst = std::exchange(Context::Of<GuidedRestaurant>().restaurant, restaurant) != restaurant;
        goal_ = !isFirst && hasMarket ? HouseType::Market : HouseType::Restaurant;
        canInside_ = isFirst;
        if (isFirst) isOnTutorial = false;
    }
    if (isOnTutorial) goal_ = HouseType::Market;
    if (goal_ == HouseType::Market) canInside_ = true;
    GetAgent()->SetAvoidance(NavAgent::Avoidance::Off);
    GetAgent()->SetRadius(0.5f);
    EvtDispatcher::Trigger(Events::OnResidentArriveMarket, {this});
}

// ---------------------------------------------------------------- wishes
int ResidentCom::GetBuyNum() const {
    // During the restaurant's tutorial, guests pay and leave after one dish.
    if (!house_ || (goal_ != HouseType::Market && !Service<ITutorials>().HasFinishResantTutorial())) return 1;
    int most = goal_ == HouseType::Market ? house_->GetCurrentBuyNum() : int(std::ceil(float(house_->GetCurrentBuyNumLv()) / 3));
    return most > 1 ? Random::Shared().Range(1, most) : 1;
}

void ResidentCom::Take(SeafoodType seafood, const WorldPose& from) {
    AvoidOthers();  // avoid others now, so that the customer walks around the queue
    auto level = ProcessType(DataStatic::player()->GetMachineMaxClickLevel(seafood));
    GameObject* look = Mgr::resourcesMgr()->GetPrefabTrans(seafood, level, false);
    if (!look) return;
    AddGoToHand(look, {0, 0, 0}, {0, 0, 0});
    Tweens::Hop(look, from, 0.4f, 0.35f);
}

// ---------------------------------------------------------------- home
void ResidentCom::GoHome(bool isSorry) {
    ChangeIdleState();
    if (isSorry) {
        auto complain = [this] { EmojiCom::Show(*Object(), Random::Shared().Range(0, 2) ? EmojiCom::Sorry : EmojiCom::Cross); };
        SupportBehavior::AddCallbackAfter(2, {this, complain}, false);
    }
    AvoidOthers();
    Leave();
}

Routine ResidentCom::Leave() {
    co_await GoIn(door_, inside_);
    RemoveGoByHand();
    isOnTutorial = false;
    EvtDispatcher::Trigger(Events::OnResidentArriveHome, {this});
    CFramework::PoolManager::inst().Despawn(Object());
}

/*
 * Runs a ship's endless round trip and dresses the ship for its load level. Init() binds the wharf
 * and three routes, then StartMove() hands over to Sail(), a coroutine that polls the position on
 * the current route: out to the fishing place, on to position 0, then along the parking route to
 * the berth. SetOff(), Parking(), Fishing() and StopFishing() fill glide_, and Update() turns it
 * into the follower's speed through SetPace(). LateUpdate() then derives the heading. OnShipEvlo()
 * makes the moving parts of the hull; until its first call they are null, so code that uses them
 * checks.
 */
#include "world/logistics/ShipCom.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/MovingPart.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "engine/render/Model.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/time/Beat.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/interfaces/ITutorials.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "ui/management/ShipDetailPanel.h"
#include "world/logistics/FishingNetCom.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/AmbientMovers.h"
#include "world/presentation/BubbleRequests.h"
#include "world/production/ArtNames.h"
#include "world/production/CraneCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(ShipCom, Component)

ShipCom::ShipCom() = default;
// The header only forward-declares the two bubble structs, and a unique_ptr can delete only a
// complete type, so the destructor has to be defined here, after the includes.
ShipCom::~ShipCom() = default;

// Up to 3 fish are shown one for one, then the number grows more slowly than the catch: 4 fish
// show 3, 12 show 4, and 20 or more show all 5 pieces.
int ShipCom::GetJumpTimes(int currentFish) { return currentFish < 3 ? currentFish : currentFish < 5 ? 3 : currentFish < 20 ? 4 : Pieces; }

// Has to cover FishAction(), which takes 2 seconds to begin and one second a fish, so that 2
// seconds remain for the last pose. 12 fish on look 1 or 2 give 2 + 4 + 2 = 8 seconds. The largest
// look takes 6 seconds whatever the catch; its net action uses 5.6 of them.
float ShipCom::FishingTime(int currentFish, int look) {
    constexpr float Begin = 2, Each = 1, End = 2;
    return look < Levels ? Begin + Each * float(GetJumpTimes(currentFish)) + End : 2 * Begin + End;
}

GameObject* ShipCom::Look() const { return Need<GameObject>(Object(), "Look"); }
GameObject* ShipCom::CameraFollowTrans() const { return Object()->Find("CameraFollowTrans"); }
FishingNetCom* ShipCom::FishingNet() const { return fishingNet_.Get(); }
void ShipCom::SetFishingNet(FishingNetCom* net) { fishingNet_ = net; }

// ---------------------------------------------------------------- set-up
void ShipCom::SetWharfModel(WharfModel* wharf) { wharf_ = wharf; }
WharfIndex ShipCom::ShipId() const { return wharf_->GetWharfIndex(); }
void ShipCom::SetMoveSpeed(float value) {
    moveSpeed_ = value;
    SetPace();
}

void ShipCom::Init(WharfModel* wharf, Spline* route, Spline* longRoute, Spline* parking) {
    // A second call would register the listeners again and start a second trip.
    if (!wharf->IsUnlock() || wharf_) return;
    SetWharfModel(wharf);
    route_ = route;
    longRoute_ = longRoute;
    parking_ = parking;
    ride_ = Need<Follower>(Object());
    // Turn() sets the heading from two points of the route, so the follower must not set it as
    // well.
    ride_->SetOrientToPath(false);
    worker_ = Need<WorkerBaseCom>(Object(), "Worker");
    worker_->Init(0);
    // As a child of the look, the sailor rolls and sinks with the hull.
    worker_->Object()->SetParent(Look());
    if (const Template* rush = Mgr::resourcesMgr()->GetPrefab(eAssetType::Effect, "AccCircleEff")) {
        rush_ = rush->Build(Object())->Get<Particles>();
        rush_->Object()->SetLocalPosition({0, 1, 0});
        rush_->Object()->SetLocalScale(Vector3(7));
    }
    if (GameObject* wake = Object()->Find("Wake")) wake_ = wake->Get<Particles>();
    Need<ExclaimCom>(Object(), "Exclaim")->Init();
    auto on = [](Events event, EvtDispatcher::Handler handler) { EvtDispatcher::AddListener(event, std::move(handler)); };
    on(Events::UpdateBuffInfo, {this, &ShipCom::UpdateBuffInfo});
    on(Events::OnShipMove, {this, &ShipCom::OnShipMove});
    on(Events::OnUnlockManager, {this, &ShipCom::CheckUnlockManager});
    on(Events::OnSceneChange, {this, [this] { StopRoutines(); }});  // the trip ends when the player leaves the world
    on(Events::OnTutorialShipStart, {this, [this] { isCalled_ = true; }});
    on(Events::OnTutorialOpenCrane, {this, [this] { isCalled_ = true; }});
    ShipShake();
    UpdateBuffInfo();
    // If the component was enabled before it had a wharf, OnEnable() did nothing then, so the trip
    // starts here.
    OnEnable();
}

void ShipCom::OnEnable() {
    if (wharf_) StartMove();
}

// ---------------------------------------------------------------- trip
static constexpr float SlowDownSeconds = 0.8f, MinSpeedFactor = 0.02f;  // SlowDownSeconds: before fishing

// A ship starts at a random position on its route. During the first tutorial, it waits at its berth until it is called.
Routine ShipCom::StartMove() {
    bool isInTutorial = !Service<ITutorials>().HasFinishNewerTutorial();
    if (isInTutorial) {
        ride_->SetSpline(route_.Get(), route_->Length());
        ride_->SetSpeed(0);
        co_await AwaitCall();
    }
    SetOff();
    if (!isInTutorial) {
        // A ship placed somewhere along its route is already under way, so the glide that SetOff()
        // prepared is dropped: with 0 seconds, Pace() returns `last`, which is 1.
        glide_ = {};
        SetPace();
        // If this position is already below fishingPlace_, Sail() lets the ship fish right there.
        ride_->SetPosition(Random::Shared().Range(0.0f, ride_->GetSpline()->Length()));
        co_await NextFrame();
    }
    Sail(isInTutorial);
}

Routine ShipCom::Sail(bool isInTutorial) {
    for (;;) {
        // Position() falls on the way out, from the route's length at the berth to 0, where the
        // parking route begins. On the parking route it rises.
        co_await Until([this] { return ride_->Position() < fishingPlace_; });
        co_await Fishing();
        co_await Until([this] { return ride_->Position() <= 0; });
        Parking();
        co_await Until([this] { return ride_->Position() >= parking_->Length(); });
        if (wake_) wake_->Stop();
        // The exchange clears the flag, so this wait happens at the first arrival only.
        if (std::exchange(isInTutorial, false)) {
            EvtDispatcher::Trigger(Events::OnTutorialShipArrive);
            co_await AwaitCall();
        }
        EvtDispatcher::Trigger(Events::OnShipStop, {ShipId(), caught_, shown_});
        Beat beat;
        // The two waits add up to BerthTime. The fish disappear from the deck after the first one.
        co_await beat.After(CraneCom::CatchDelay);
        ShowCatch(0);
        co_await beat.After(BerthTime - CraneCom::CatchDelay);
        SetOff();
    }
}

// [wharf index]
void ShipCom::OnShipMove(const EventArgs& args) {
    if (args.Get<WharfIndex>(0) == ShipId()) Move();
}
void ShipCom::Move() {
    // The running Sail() has to end first, or two loops would steer the same ship.
    StopRoutines();
    SetOff();
    Sail(false);
}

Routine ShipCom::AwaitCall() {
    // Cleared before the wait, so a call that came earlier doesn't count.
    isCalled_ = false;
    co_await Until([this] { return isCalled_; });
}

// Routes are drawn towards the berth, so the ship sails out against their direction.
void ShipCom::SetOff() {
    constexpr float GathersWay = 12;  // metres over which the ship accelerates
    // Move() may have cut Fishing() off before its own call of StopFishing(). Without this call
    // the follower would stay paused.
    if (isFishing_) StopFishing();
    bool isBig = wharf_->GetCurrentShipLv() >= FarSpeedLv;
    Spline* way = isBig ? longRoute_.Get() : route_.Get();
    ride_->SetSpline(way, way->Length());
    moveSpeed_ = wharf_->GetCurrentShipSpeed();
    // SeaPace() needs the speed read just above. The mean of 1 lets the ship cover the 12 metres
    // in the time it needs at full speed: at 4 metres a second that is 3 seconds, beginning at 0.8
    // metres a second and going a little over 4 on the way to make up for it.
    glide_ = {GathersWay / SeaPace(), 0.2f, 1};
    SetPace();
    // Metres that are left on the route out when the ship stops, so a higher value means that it
    // fishes closer to the berth end.
    fishingPlace_ = isBig ? Random::Shared().Range(32.0f, 63.0f) : Random::Shared().Range(15.0f, 40.0f);
    shown_ = 0;
    OpenDeck(false);
    if (wake_) wake_->Play();
}

void ShipCom::Parking() {
    constexpr float SlowsDown = 0.4f;  // parking takes this many seconds longer, because the ship slows down
    ride_->SetSpline(parking_.Get(), 0);
    moveSpeed_ = wharf_->GetCurrentShipSpeed();
    float length = parking_->Length(), seconds = length / (SeaPace() * ParkingPace) + SlowsDown;
    // `first` is chosen so that the ship enters at its speed at sea. With 20 metres and a pace of
    // 5, parking takes 20 / 4 + 0.4 = 5.4 seconds, the mean speed is 3.7, and 3.7 * 1.35 is 5
    // again. The mean of 1 makes the glide cover just the length of the route.
    glide_ = {seconds, SeaPace() * seconds / length, 0.3f};
    SetPace();
}

float ShipCom::SeaPace() const { return moveSpeed_ * Player().GetAnimSpeed(); }

void ShipCom::SetPace() {
    bool isParking = ride_->GetSpline() == parking_.Get();
    // On the parking route the speed comes from glide_ alone, so a new move speed or buff has no
    // effect there until the next SetOff(). At sea the speed is negative, because the position has
    // to fall.
    ride_->SetSpeed(isParking ? parking_->Length() / glide_.seconds * glide_.Pace() : -SeaPace() * glide_.Pace());
}

// A quadratic curve that begins at `first`, ends at `last` and has the average `mean`. For 0.2, 1
// and 1 it gives 0.2 at the start, 1.2 halfway and 1 at the end. The first test also keeps a glide
// of 0 seconds from dividing by zero.
float ShipCom::Glide::Pace() const {
    if (past >= seconds) return last;
    float t = past / seconds;
    return first + t * (6 * mean - 4 * first - 2 * last + 3 * t * (first + last - 2 * mean));
}

void ShipCom::Update() {
    if (glide_.past >= glide_.seconds) return;
    glide_.past += Clock::Delta();
    SetPace();
    // During fishing the follower is paused, so the last metres of slowing down are added by hand.
    // When the glide is over, the early return above leaves the ship at rest.
    if (ride_->IsPaused()) ride_->SetPosition(ride_->Position() + ride_->Speed() * Clock::Delta());
}

// Treats both routes as one closed round that joins at the berth and at the far end. With 20
// metres of parking and 60 of route out, 22 is 2 metres out of the berth (out 58), and -61 is one
// metre before it (parking 19).
static Vector3 PointOnRoute(const Spline& out, const Spline& parking, float at) {
    const float round = parking.Length() + out.Length();
    if (at > parking.Length()) return out.PointAt(round - at);
    if (at >= 0) return parking.PointAt(at);
    return -at <= out.Length() ? out.PointAt(-at) : parking.PointAt(round + at);
}

// Stern and bow are both on the route, so the ship turns slowly where the route bends sharply.
Vector3 ShipCom::Keel(const Spline& out, const Spline& parking, float at) {
    constexpr float Half = 3;
    return PointOnRoute(out, parking, at + Half) - PointOnRoute(out, parking, at - Half);
}

void ShipCom::Turn() {
    const Spline* way = ride_ ? ride_->GetSpline() : nullptr;
    if (!way) return;
    const bool isParking = way == parking_.Get();
    // Keel() counts forward along the round, while the position falls on the way out; hence the
    // minus sign.
    const Vector3 keel = Keel(isParking ? *route_ : *way, *parking_, isParking ? ride_->Position() : -ride_->Position());
    // A keel of almost no length has no direction, so the ship keeps its old heading.
    if (glm::length(keel) > 0.1f) Object()->SetRotation(Math::LookRotation(keel));
}

// The hull rolls, and sinks a little during fishing. The foam around it stays on the water, above the ship's shadow.
void ShipCom::LateUpdate() {
    // Comes before the foam, which copies the new rotation. The foam is a child of the rolling
    // look, so its pose has to be set again in each frame.
    Turn();
    if (!foam_) return;
    foam_->SetPosition(Object()->Position() + Vector3(0, 0.06f, 0));
    foam_->SetRotation(Object()->Rotation());
}

Routine ShipCom::Fishing() {
    isFishing_ = true;
    ride_->SetPaused(true);
    // With a mean of 0.5 the ship still moves as far as it would in 0.4 seconds at full speed. The
    // start in StopFishing() loses the same 0.4 seconds, so the two cancel out.
    glide_ = {SlowDownSeconds, 1, MinSpeedFactor, 0.5f};
    if (wake_) wake_->Stop();
    caught_ = wharf_->GetFishAmount();
    ManagerModel* manager = wharf_->GetManager();
    if (manager && manager->IsUnlocked() && Random::Shared().Range(0.0f, 1.0f) <= 0.3f) caught_ += manager->GetShipFishExtraNumCapacity();
    shown_ = GetJumpTimes(caught_);
    float time = FishingTime(caught_, level_);
    OpenDeck(true);
    bob_ = Tweens::LocalMove(Look(), {0, -0.2f, 0}, 2).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
    ShowFishingTime(time);
    // Kept in its own field so that OnShipEvlo() can stop the action while this routine waits out
    // the full time.
    haul_ = FishAction();
    co_await Seconds(time);
    StopFishing();
    // The catch exceeds the wharf's amount through the manager's extra fish, and that is what the
    // fireworks celebrate.
    if (caught_ > wharf_->GetFishAmount()) Mgr::effectMgr()->CreateEffect("FireworkRedCluster", Object()->Position() + Vector3(0, 6, 0), true, 2);
    // Not awaited: the ship sails on while the bubble waits for its second.
    ShowCatchBubble();
}

// Undoes what Fishing() started, whether it ran to its end or SetOff() breaks it off. SetOff()
// then replaces the glide that is set here.
void ShipCom::StopFishing() {
    isFishing_ = false;
    haul_.Stop();
    EndWork();
    bob_.Kill();
    // Killing bob_ leaves the hull at whatever depth it had, so it is brought back up.
    Tweens::LocalMove(Look(), {0, 0, 0}, 0.5f);
    worker_->GetAnim()->SetTrigger("Idle");
    ride_->SetPaused(false);
    glide_ = {SlowDownSeconds, MinSpeedFactor, 1, 0.5f};  // stopping and starting smoothly doesn't change how long the trip takes
    if (wake_) wake_->Play();
}

// The maximum keeps the manager's extra fish: a catch of 12 stays 12 if the wharf's amount rises
// from 10 to 11, but becomes 15 if it rises to 15.
void ShipCom::RefreshFishCount() { caught_ = std::max(caught_, wharf_->GetFishAmount()); }

void ShipCom::ShowFishingTime(float seconds) {
    // The event carries a bare pointer, so the ship owns the object and uses the same one again on
    // later trips.
    if (!stop_) stop_ = std::make_unique<TimeCounterBubbleInfo>();
    stop_->target = Object();
    stop_->offset = {0, 4, 0};
    stop_->time = seconds;
    EvtDispatcher::Trigger(Events::OnMarketAddTimeBubble, {stop_.get()});
}

Routine ShipCom::ShowCatchBubble() {
    co_await Seconds(1);
    if (!catch_) catch_ = std::make_unique<ResidentBubbleInfo>();
    catch_->target = Object();
    catch_->offset = {0, 6, 0};
    catch_->bubbleType = int(wharf_->GetGenerateSeafoodType());
    catch_->fishCount = caught_;
    EvtDispatcher::Trigger(Events::OnAddResidentTopBubble, {catch_.get()});
}

// Small ships bring the fish in one by one, the largest a whole net.
Routine ShipCom::FishAction() {
    Pose(1);
    co_await Seconds(2);
    if (level_ < Levels) {
        // One second a fish, as FishingTime() assumes. The leap begins after 0.25 seconds and
        // takes 0.55, so it is over before the next fish.
        for (int i = 0; i < shown_; ++i) {
            Pose(2);
            Work();
            co_await Seconds(0.25f);
            Leap(i);
            co_await Seconds(0.75f);
        }
    } else {
        Pose(2);
        Work();
        // The boom needs 1.8 seconds to swing out and back, so the net appears after that.
        co_await Seconds(2);
        if (net_) net_->SetActive(true);
        co_await Seconds(1.6f);
        if (net_) net_->SetActive(false);
        ShowCatch(shown_);
    }
    Pose(3);
    RefreshFishCount();
}

void ShipCom::Pose(int phase) { worker_->GetAnim()->SetTrigger(fmt::format("Fish{}_{}", level_, phase)); }

// ---------------------------------------------------------------- looks
void ShipCom::OnShipEvlo(int index) {
    if (!wharf_ || !wharf_->IsUnlock()) return;
    int before = std::exchange(level_, std::min(index + 1, Levels));
    // Without a new look nothing is rebuilt. All indexes from 2 on share the largest look.
    if (before == level_) return;
    // The action uses triggers and parts of the old look. EndWork() has to come before the gear is
    // destroyed, since it stops the movement of that object.
    haul_.Stop();
    EndWork();
    // FitDeck() replaces parts by name, but the winch and the boom have different names, so the
    // old gear is removed here.
    if (gear_) gear_->Destroy();
    Look()->Get<Model>()->SetModel(fmt::format("ship_{}_{}", ArtName(wharf_->GetGenerateSeafoodType()), level_));
    FitDeck();
    OpenDeck(isFishing_);
    // No more fish will leap after haul_ has stopped, so during fishing the whole catch is shown
    // at once.
    ShowCatch(isFishing_ ? shown_ : 0);
    CheckUnlockManager();
    // The first look is set-up and not progress, so it has no sound or effect.
    if (before == 0) return;
    PlaySound("Evolve");
    Mgr::effectMgr()->ShowUnlock(Object()->Position(), 8);
}

// The lids, fish, foam, gear and net move relative to the hull, so each of them needs its own object.
void ShipCom::FitDeck() {
    auto fit = [look = Look()](const std::string& part) {
        if (GameObject* old = look->Find(part)) old->Destroy();
        GameObject* made = GameObject::Create(part, look);
        made->Add<MovingPart>();
        return made;
    };
    for (int i = 0; i < 2; ++i) {
        lids_[i] = fit(i == 0 ? "HatchL" : "HatchR");
        // A new lid has its open angles, which have to be read before OpenDeck() turns it. Angle 0
        // is closed.
        open_[i] = lids_[i]->LocalAngles();
    }
    for (int i = 0; i < Pieces; ++i) pieces_[i] = fit(fmt::format("Fish{}", i + 1));
    foam_ = fit("Foam");
    // The first look has no gear, as its character fishes with a rod.
    if (level_ > 1) gear_ = fit(level_ < Levels ? "Winch" : "Boom");
    if (level_ < Levels) return;
    net_ = fit("Net");
    net_->SetActive(false);
    bool isDouble = wharf_->GetNeedRoomId() == 3;
    const Template* smoke = Mgr::resourcesMgr()->GetPrefab(eAssetType::Effect, isDouble ? "ShipChimneyDoubleEffect" : "ShipChimneyEffect");
    for (float x : isDouble ? std::vector<float>{-0.42f, 0.42f} : std::vector<float>{0}) {
        GameObject* cloud = smoke ? smoke->Build(Look()) : nullptr;
        if (!cloud) return;
        cloud->SetLocalPosition({x, 3.8f, -3.35f});
        cloud->SetLocalAngles({-90, 0, 0});
        cloud->SetLocalScale(Vector3(2));
    }
}

void ShipCom::OpenDeck(bool open) {
    for (int i = 0; i < 2; ++i)
        if (lids_[i]) Tweens::LocalRotate(lids_[i].Get(), open ? open_[i] : Vector3(0), 0.5f);
    // The fish vanish at once, while the lids take half a second to close.
    if (!open) ShowCatch(0);
}

void ShipCom::ShowCatch(int count) {
    for (int i = 0; i < Pieces; ++i)
        if (pieces_[i]) pieces_[i]->SetActive(i < count);
}

GameObject* ShipCom::GetEffectTrans(int index) const { return Object()->Find(fmt::format("FishingEffect/Splash{}", index + 1)); }

GameObject* ShipCom::Splash() {
    GameObject* place = GetEffectTrans(level_ - 1);
    if (place) Mgr::effectMgr()->CreateEffect("JumpFishStart", place->Position(), true, 2);
    return place;
}

// The fish leaps out of the water, over the rail, onto the ice.
void ShipCom::Leap(int piece) {
    GameObject* fish = pieces_[piece].Get();
    // Without a place for the splash the fish doesn't leap and stays hidden.
    GameObject* splash = fish ? Splash() : nullptr;
    if (!splash) return;
    // The fish's present place is its goal, so it has to be read before the fish moves. Both ends
    // are relative to the hull, which rolls during the leap.
    Vector3 to = fish->LocalPosition(), from = Look()->ToLocal(splash->Position());
    fish->SetLocalPosition(from);
    // Shown only after it has moved to the water, or it would flash up on the ice.
    fish->SetActive(true);
    Tweens::Path(fish, {from, (from + to) / 2.0f + Vector3(0, 2.5f, 0), to}, 0.55f, {.local = true});
}

// The gear that helps the sailor: the winch turns once for each fish; the boom of the largest ship swings out to the water and back.
void ShipCom::Work() {
    if (!gear_) return;
    // Puts the gear back to angle 0, so that a movement that was cut short doesn't shift the next
    // one.
    EndWork();
    work_ = Sequence();
    if (level_ < Levels) {
        // A full turn ends at the angle where it began; Beyond360 makes it a real turn.
        work_.Append(Tweens::LocalRotate(gear_.Get(), {360, 0, 0}, 0.9f, Tweens::Turn::Beyond360).SetEase(Ease::InOutSine));
        return;
    }
    constexpr float Way = 0.9f;
    auto move = [&](float at, Vector3 angles, Vector3 scale) {
        work_.Insert(at, Tweens::LocalRotate(gear_.Get(), angles, Way).SetEase(Ease::InOutSine));
        work_.Insert(at, Tweens::Scale(gear_.Get(), scale, Way).SetEase(Ease::InOutSine));
    };
    // The boom swings and doubles its length at the same time. The splash comes after 0.9 seconds,
    // when it is farthest out.
    move(0, {0, 0, 62}, {2, 1, 1});
    work_.InsertCallback(Way, {this, &ShipCom::Splash});
    move(Way, {0, 0, 0}, {1, 1, 1});
}
void ShipCom::EndWork() {
    work_.Kill();
    if (!gear_) return;
    gear_->SetLocalAngles(Vector3(0));
    gear_->SetLocalScale(Vector3(1));
}

// Rolls the look and not the object itself, whose rotation belongs to Turn(). The random delay
// keeps several ships from rolling in step.
void ShipCom::ShipShake() {
    GameObject* look = Look();
    look->SetLocalAngles({0, 0, -5});
    Tweens::LocalRotate(look, {0, 0, 5}, 3).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo).SetDelay(Random::Shared().Range(0.0f, 1.0f));
}

void ShipCom::ChangeWorkerPos(int index) {
    constexpr Vector3 Posts[Levels] = {{0, 1.27f, 0.43f}, {0, 1.27f, -0.27f}, {0, 2.6f, -0.93f}};
    if (index < 0 || index >= Levels) return;
    worker_->Object()->SetLocalPosition(Posts[index]);
    worker_->Object()->SetLocalAngles({0, 0, 0});
}

// A hired manager replaces the sailor.
void ShipCom::CheckUnlockManager() {
    // Before the first look there is no post for the sailor; OnShipEvlo() calls this again when
    // there is one.
    if (level_ == 0) return;
    ChangeWorkerPos(level_ - 1);
    ManagerModel* manager = wharf_->GetManager();
    bool isHired = manager && manager->IsUnlocked();
    worker_->ChangeCurrentCharacter(isHired ? manager->GetModelName() : WorkerBaseCom::WorkerModelName(wharf_->GetNeedRoomId(), wharf_->GetWharfId() % 2 == 1));
    if (isHired) worker_->ShowManagerEffect();
    CheckLv1ManagerChange(isHired);
    CheckLv2ManagerChange(isHired);
}

// In the first look, the character fishes with a rod. The second look has an object "Comfort" for a hired manager: a parasol, or a lantern
// in the Christmas village.
void ShipCom::CheckLv2ManagerChange(bool isHired) {
    if (GameObject* comfort = Look()->Find("Comfort")) comfort->SetActive(isHired && level_ == 2);
}
void ShipCom::CheckLv1ManagerChange(bool isHired) {
    PlayerAnimCom& hands = *worker_->GetAnim();
    // Both rods go first, so that a change from sailor to manager, or to another look, leaves none
    // behind.
    hands.HideItem(PlayerAnimCom::Right, "prop_rod_w");
    hands.HideItem(PlayerAnimCom::Right, "prop_rod_m");
    hands.ShowOwnTool(level_ != 1);
    if (level_ == 1) hands.ShowSpecialItem(PlayerAnimCom::Right, isHired ? "prop_rod_m" : "prop_rod_w");
}

void ShipCom::UpdateBuffInfo() {
    // Speed 0 means that the ship waits for its first call in the tutorial. SetPace() would make
    // it leave.
    if (ride_->Speed() != 0) SetPace();
    if (!rush_) return;
    if (Player().HasAccBuff()) rush_->Play();
    else rush_->Stop();
}

void ShipCom::OnClick() {
    if (wharf_) ShipDetailPanel::OpenPanel(*wharf_);
}

#include "events/shared/AquariumVipMan.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"

FIELDS_OF(AquariumVipMan, VipGuestCom, movePathRoot, coinParticle, diceParticle)

static constexpr float MoveTime = 6;

void AquariumVipMan::Awake() {
    worldScale_ = Object()->WorldScale().y;
    walkParent_ = Object()->Parent();
}

std::vector<Vector3> AquariumVipMan::PointsOf(const GameObject& root) {
    std::vector<Vector3> points;
    for (const GameObject* point : root.Children()) points.push_back(point->Position());
    return points;
}

void AquariumVipMan::Pose(const char* clip, float pace) {
    if (auto* body = Object()->GetInChildren<ClipPlayer>()) body->Play(clip, pace, 0.15f);
}

void AquariumVipMan::Grow(float size, float after) { Tweens::Scale(Object(), size, GrowSeconds).SetDelay(after); }

void AquariumVipMan::Stroll(std::vector<Vector3> way, Callback<void()> onArrival) {
    constexpr float PaceOfClip = 1.9f;
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
    Pose("walk", length / MoveTime / PaceOfClip / worldScale_);
    Walk(std::move(way), MoveTime).SetEase(Ease::InOutSine).OnComplete(std::move(onArrival));
}

void AquariumVipMan::Ride(GameObject& seat) {
    seat_ = &seat;
    isBack_ = true;
    Object()->SetActive(true);
    diceParticle->SetActive(false);
    coinParticle->SetActive(false);
    Object()->SetParent(&seat, false);
    Object()->SetLocalPosition({0, 0, 0});
    Object()->SetLocalAngles({0, 0, 0});
    Object()->SetLocalScale(Vector3(1));
    Pose("sit", 1);
}

void AquariumVipMan::Play(EVipType gift, IOnClick& car) {
    std::vector<Vector3> way = PointsOf(*movePathRoot);
    bool isDice = gift == EVipType::AquariumDice || gift == EVipType::LegoLandDice;
    car_ = &car;
    isBack_ = false;
    diceParticle->SetActive(isDice);
    coinParticle->SetActive(!isDice);
    auto stroll = [this, way] { Stroll(way, {this, [this] { Pose("idle", 1); }}); };
    if (seat_) {
        Object()->SetParent(walkParent_.Get());
        Pose("idle", 1);
        return Hop(way.at(0), {this, stroll});
    }
    Object()->SetActive(true);
    Object()->SetPosition(way.at(0));
    Object()->LookAt(way.at(1));
    Object()->SetLocalScale(Vector3(0));
    Grow(1, 0);
    stroll();
}

float AquariumVipMan::Back() {
    isBack_ = true;
    std::vector<Vector3> way = PointsOf(*movePathRoot);
    std::reverse(way.begin(), way.end());
    way.front() = Object()->Position();  // the VIP may not have reached the end of the path yet
    if (seat_) {
        constexpr float SitsDown = 0.6f;
        auto sit = [this] { Ride(*seat_); };
        Stroll(std::move(way), {this, [this, sit] { Hop(seat_->Position(), {this, sit}); }});
        return MoveTime + SitsDown;
    }
    Grow(0, MoveTime - GrowSeconds);
    Stroll(std::move(way), {this, [this] { Object()->SetActive(false); }});
    return MoveTime;
}

void AquariumVipMan::OnClick() {
    if (!isBack_ && car_) car_->OnClick();
}

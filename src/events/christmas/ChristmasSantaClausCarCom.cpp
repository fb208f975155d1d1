// Santa's sleigh. It brings a VIP, who gets out and gives coins for a video. Then the VIP gets in again, and the sleigh flies off.
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Need.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "world/visitors/VipManCom.h"
#include "world/visitors/VipVisitorCom.h"

class ChristmasSantaClausCarCom : public VipVisitorCom {
    REFLECTED
public:
    void Awake() override;

protected:
    void Come() override;
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return state_ == State::Waits; }

private:
    enum class State { Away, Comes, Waits, Boards, Goes };
    void SetSpline(const char* way, float partsPerSecond);
    void OnEnd();
    void SitDown();
    void FlyOff();
    Ref<Follower> ride_;
    Ref<VipManCom> guest_;
    Vector3 seat_{0, 0, 0}, seatAngles_{0, 0, 0};
    State state_ = State::Away;
};
FIELDS_OF(ChristmasSantaClausCarCom, VipVisitorCom)

void ChristmasSantaClausCarCom::Awake() {
    type_ = EVipType::ChristmasVip;
    VipVisitorCom::Awake();
    ride_ = Need<Follower>(Object());
    ride_->OnEnd().Add({this, &ChristmasSantaClausCarCom::OnEnd});
    guest_ = Need<VipManCom>(Object(), "VipMan");
    seat_ = guest_->Object()->LocalPosition();
    seatAngles_ = guest_->Object()->LocalAngles();
    std::vector<Vector3> way;
    for (const GameObject* point : Need<GameObject>(Object()->Parent(), "VipManPos")->Children()) way.push_back(point->Position());
    guest_->SetPoint(std::move(way), *this);
}

void ChristmasSantaClausCarCom::SetSpline(const char* way, float partsPerSecond) {
    ride_->SetSpline(Need<Spline>(Object()->Parent(), way));
    ride_->SetPartsPerSecond(partsPerSecond);
    Need<ClipPlayer>(Object(), "Elks")->Play("Run", 1, 0.2f);
}

void ChristmasSantaClausCarCom::Come() {
    if (state_ != State::Away && state_ != State::Goes) return;
    state_ = State::Comes;
    Need<GameObject>(Object(), "Glitter")->SetActive(true);
    SetSpline("InSpline", 0.1f);
}

void ChristmasSantaClausCarCom::OnEnd() {
    Need<ClipPlayer>(Object(), "Elks")->Play("Idle_C", 1, 0.2f);
    if (state_ == State::Goes) state_ = State::Away;
    if (state_ != State::Comes) return;
    state_ = State::Waits;
    Mgr::audioMgr()->PlaySound("car_christmas_bells", true, 1);
    Need<GameObject>(guest_->Object(), "Aperture")->SetActive(true);
    guest_->ToVipRoom();
}

// If the offer ends while the sleigh is still approaching, put it back to the start, so that it can come again.
void ChristmasSantaClausCarCom::Leave(bool) {
    Need<GameObject>(Object(), "Glitter")->SetActive(false);
    if (state_ == State::Comes) {
        state_ = State::Away;
        ride_->SetSpeed(0);
        ride_->SetPart(0);
        Need<ClipPlayer>(Object(), "Elks")->Play("Idle_C");
    } else if (state_ == State::Waits) {
        state_ = State::Boards;
        guest_->OnVipLeave();
        guest_->ReturnShip(Object()->ToWorld(seat_), {this, &ChristmasSantaClausCarCom::FlyOff});
    }
}

void ChristmasSantaClausCarCom::SitDown() {
    GameObject* guest = guest_->Object();
    Need<GameObject>(guest, "Aperture")->SetActive(false);
    guest->SetLocalPosition(seat_);
    Tweens::LocalRotate(guest, seatAngles_, 0.4f);
    Need<ClipPlayer>(guest, "Body")->Play("sit", 1, 0.3f);
}

void ChristmasSantaClausCarCom::FlyOff() {
    SitDown();
    state_ = State::Goes;
    SetSpline("OutSpline", 0.15f);
}

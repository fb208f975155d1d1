/*
 * Moves a VIP's boat through one visit at a time: arrival, mooring, departure. OnShowDolphin opens
 * the offer and sails to the berth, Moor starts the rocking and may send the passenger ashore, and
 * Leave fetches him back before SailOff. The steps are chained by completion callbacks. Arrival
 * and departure share move_, so killing it cancels whichever is under way, and hasClicked ensures
 * that a visit ends only once.
 */
#include "world/visitors/DolphinCom.h"

#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/production/SplineInitCom.h"
#include "world/visitors/VipManCom.h"

FIELDS_OF(DolphinCom, VipVisitorCom, path_)

static bool HasSquare() { return DataStatic::player() && DataStatic::player()->GetCurrentChapterUseIndex() > 0; }

void DolphinCom::Awake() {
    VipVisitorCom::Awake();
    VipShip = Need<GameObject>(Object(), "VIP_Boat");
    foam_ = Need<GameObject>(VipShip.Get(), "Foam");
    // The tutorial uses the normal arrival, but in 0.1 seconds instead of 10.
    EvtDispatcher::AddListener(Events::OnTutorialShowVipGo, {this, [this] { OnShowDolphin(0.1f); }});
    Object()->SetActive(false);
}

// The hull rocks. The foam around it stays on the water, above the boat's shadow.
void DolphinCom::LateUpdate() { foam_->SetPosition(Object()->Position() + Vector3(0, 0.06f, 0)); }

// Takes only x and z from the path, so the boat keeps its own height. The order of the children
// matters: 0 is the start, 1 the berth, and 2 and 3 lead back out to 0. With fewer than four, at()
// throws.
std::vector<Vector3> DolphinCom::Points() const {
    std::vector<Vector3> points;
    for (GameObject* point : path_->Children()) points.push_back({point->Position().x, Object()->Position().y, point->Position().z});
    return points;
}

void DolphinCom::OnShowDolphin(float time) {
    std::vector<Vector3> way = Points();
    hasClicked = false;
    // A boat that is still sailing off would otherwise hide itself when its old route ends, in the
    // middle of the new visit.
    move_.Kill();
    Object()->SetPosition(way.at(0));
    Object()->SetActive(true);
    ShowWake(true);
    // The boat slows down at the end.
    move_ = Tweens::Path(Object(), {way.at(1)}, time, {.curved = false, .orientToPath = true}).SetEase(Ease::OutSine).OnComplete({this, &DolphinCom::Moor});
}

void DolphinCom::Moor() {
    ShowWake(false);
    Need<Particles>(Object(), "ShipEffect")->Play();
    // One second down and one second up, without end, until Leave kills it.
    rocking_ = Tweens::LocalMove(VipShip.Get(), {0, -0.3f, 0}, 1, Tweens::Y).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
    // If any of this fails, the boat still moors, but the passenger stays aboard and Leave can
    // sail at once.
    if (vipManCom || !HasSquare() || !Service<ITutorials>().HasFinishVipAdTutorial() || !SplineInitCom::IsInitializeAll()) return;
    const auto& ashore = SplineInitCom::inst()->vipManMovePoint();
    GameObject* man = ashore.empty() ? nullptr : Templates::Build("VipMan");
    if (!man) return;
    vipManCom = Need<VipManCom>(man);
    // The man takes over the passenger's place and angles before the passenger is hidden, so the
    // two look like one person.
    man->SetPosition(Passenger()->Position());
    man->SetAngles(Passenger()->Angles());
    Passenger()->SetActive(false);
    vipManCom->SetPoint(ashore, *this);
    vipManCom->ToVipRoom();
}

void DolphinCom::Leave(bool) {
    // Lets only the first call of a visit through. As the flag starts as true, a call before the
    // first arrival does nothing either.
    if (std::exchange(hasClicked, true)) return;
    move_.Kill();  // a boat that is still arriving must not moor any more
    rocking_.Kill();
    Need<Particles>(Object(), "ShipEffect")->Stop();
    if (!vipManCom) return SailOff();
    vipManCom->OnVipLeave();
    vipManCom->ReturnShip(Passenger()->Position(), {this, [this] {
                                                        Passenger()->SetActive(true);
                                                        // The angles must be read before the man is
                                                        // destroyed. The passenger then turns back to face
                                                        // forward.
                                                        Passenger()->SetAngles(vipManCom->Object()->Angles());
                                                        Tweens::LocalRotate(Passenger(), {0, 0, 0}, 0.4f);
                                                        vipManCom->Object()->Destroy();
                                                        // Moor sends nobody ashore while this is set, so it
                                                        // has to be empty for the next visit.
                                                        vipManCom.Clear();
                                                        SailOff();
                                                    }});
}

void DolphinCom::SailOff() {
    constexpr float Seconds = 10;
    std::vector<Vector3> way = Points();
    ShowWake(true);
    move_ = Tweens::Path(Object(), {way.at(2), way.at(3), way.at(0)}, Seconds, {.orientToPath = true}).SetEase(Ease::InCirc).OnComplete({this, [this] {
        // Leave stops the rocking at any height between 0 and -0.3, so the hull is put back for
        // the next visit.
        VipShip->SetLocalPosition({0, 0, 0});
        Object()->SetActive(false);
    }});
}

GameObject* DolphinCom::Passenger() const { return Need<GameObject>(VipShip.Get(), "Passenger"); }
void DolphinCom::ShowWake(bool isOn) { Need<GameObject>(Object(), "Wake")->SetActive(isOn); }

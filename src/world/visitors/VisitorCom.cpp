/*
 * Listens to the events for the start and end of an offer and passes those with its own type_ on
 * to Come and Leave. Without a second argument, the end counts as a gift that was taken. Taps
 * matter only while IsOpen returns true.
 */
#include "world/visitors/VisitorCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "ui/hud/VIPPanel.h"

FIELDS_OF(VisitorCom, Component, type_)

void VisitorCom::Awake() {
    EvtDispatcher::AddListener(Events::OnShowAdRewardGameObject, {this, &VisitorCom::OnShowAdRewardGameObject}, false);
    EvtDispatcher::AddListener(Events::OnADFinish, {this, &VisitorCom::OnADFinish}, false);
}

BigInteger VisitorCom::Amount() const { return 0; }

void VisitorCom::OnWorldTap(Vector3) {
    if (IsOpen()) VIPPanel::OpenVipPannel(type_, Amount());
}

// [visitor]
void VisitorCom::OnShowAdRewardGameObject(const EventArgs& args) {
    if (args.Get<EVipType>(0) == type_) Come();
}

// [visitor, false when nobody took his gift]
void VisitorCom::OnADFinish(const EventArgs& args) {
    if (args.Get<EVipType>(0) == type_) Leave(args.GetOr<bool>(1, true));
}

/*
 * Turns two broadcast events into calls of the virtual methods Come and Leave, ignoring events for
 * another type_. A tap opens the panel only while IsOpen returns true, which the base class never
 * does.
 */
#include "world/visitors/VipVisitorCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "ui/dialogs/VIPPanel.h"

FIELDS_OF(VipVisitorCom, Component, type_)

void VipVisitorCom::Awake() {
    EvtDispatcher::AddListener(Events::OnShowAdRewardGameObject, {this, &VipVisitorCom::OnShowAdRewardGameObject});
    EvtDispatcher::AddListener(Events::OnADFinish, {this, &VipVisitorCom::OnADFinish});
}

BigInteger VipVisitorCom::Amount() const { return 0; }

void VipVisitorCom::OnClick() {
    if (IsOpen()) VIPPanel::OpenVipPannel(type_, Amount());
}

// [kind of offer]
void VipVisitorCom::OnShowAdRewardGameObject(const EventArgs& args) {
    if (args.Get<EVipType>(0) == type_) Come();
}

// [kind of offer, whether it was taken, reward that the panel showed]
void VipVisitorCom::OnADFinish(const EventArgs& args) {
    if (args.Get<EVipType>(0) != type_) return;
    // Set before Leave, so that an override can read it there.
    promised_ = args.GetOr(2, VIPPanel::RewardOf(type_, Amount()));
    Leave(args.GetOr<bool>(1, true));
}

#include "ui/pieces/UpgradeRow.h"

#include "engine/scene/Need.h"
#include "framework/AppStatic.h"
#include "models/Sounds.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/Wallet.h"

UpgradeRow::UpgradeRow(GameObject& row) : view_(Need<UpgradeRowCom>(&row)) {
    view_->Btn->OnClick().Add({this, [this] {
                                   bool isJump = view_->isEvolveNext;
                                   isPointedOut_ = false;
                                   if (!OnClickLvUpBtn()) return;
                                   PlayUpgradeSound(isJump);
                                   if (IsShown()) Attention::Swell(*view_->LvTxt->Object());
                               }});
    view_->Btn->onClickDis().Add({this, [this] { OnClickDisBtn(); }});
    view_->Btn->SetCanContinuousClick(true);
}

void UpgradeRow::OnClickDisBtn() { Wallet::OfWorld(AppStatic().GameType).GetMore("MachineItem"); }

void UpgradeRow::OnItemChanged() {
    pausedJumps_.clear();
    isPointedOut_ = false;
    view_->Btn->OnItemChanged();
}

void UpgradeRow::PauseBeforeJump(int jump) {
    if (Contains(pausedJumps_, jump)) return;
    pausedJumps_.push_back(jump);
    view_->Btn->SetCanTrigger(false);
}

void UpgradeRow::Allow(bool canBuy, bool isPointedOut) {
    view_->Btn->SetInteractable(canBuy);
    if (canBuy && isPointedOut) ShakeButton();
    isPointedOut_ |= isPointedOut;
    view_->Hand->SetActive(canBuy && isPointedOut_);
}

#include "ui/management/MachineItem.h"

#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"
#include "ui/pieces/UpgradeRowCom.h"

MachineItem::MachineItem(GameObject& row, OperationType type) : view_(row.Get<UpgradeRowCom>()), _type(type) {
    view_->Btn->OnClick().Add({this, &MachineItem::LevelUp});
    view_->Btn->SetCanContinuousClick(true);
}

void MachineItem::UpdateUI(UpgradeItemHandler& model) {
    UpgradeRowCom& v = *view_;
    bool isSame = _machineModel == &model, isIncome = _type == OperationType::InCome;
    if (!isSame) {
        dirty.clear();
        v.Btn->SetCanTrigger(false);  // a held button doesn't buy for the next machine
    }
    _machineModel = &model;
    int level = isIncome ? model.GetCurrentIncomeLv() : model.GetCurrentSpeedLv();
    int from = isIncome ? model.GetCurrentIncomeJumpLv() : model.GetCurrentSpeedJumpLv();
    int jump = isIncome ? model.GetNextIncomeJumpLv() : model.GetNextSpeedJumpLv();
    bool isMax = isIncome ? model.IsIncomeLvMax() : model.IsSpeedLvMax(), isJumpNext = !isMax && level + 1 == jump;
    if (isJumpNext && std::find(dirty.begin(), dirty.end(), jump) == dirty.end()) {
        dirty.push_back(jump);
        v.Btn->SetCanTrigger(false);
    }
    cost = isIncome ? model.GetCurrentIncomeLvUpCost() : model.GetCurrentSpeedLvUpCost();
    costStar = isIncome ? 0 : model.GetNextEvolDiamond();

    v.TitleTxt->SetText(model.InfoTitleStr(_type));
    v.BuildIconImg->SetSprite(model.IconStr(_type));
    v.ShowPrice(isIncome ? model.ProfitIconImg() : model.ItemIconImg(), model.ButtonInfoStr(_type), isSame);
    v.ShowLevel(level, isMax ? jump - 1 : from, jump, isSame);
    v.ShowMax(isMax);
    v.ShowEvolve(isJumpNext);
    v.Next->SetActive(!isMax && model.OpenNextShowIcon(_type));
    v.NextLvTxt->SetText(FillText(Localized("Common_Lv"), jump));
    v.NextImg->SetSprite(isIncome ? model.ProfitIconImg() : model.ItemIcon());
    float factor = isIncome ? model.GetNextIncomJumpValue() / std::max(model.GetCurrentIncomeJumpValue(), 1.0f) : float(model.GetCurrentCaseGenerateTimes() + 1);
    v.NextTxt->SetText(fmt::format("×{:.3g}", factor));

    PlayerModel& player = *DataStatic::player();
    ManagerModel* manager = isIncome && isJumpNext ? model.GetManager() : nullptr;
    bool isManagerShort = manager && manager->GetLv() < model.GetNextNeedManagerLv();
    v.DescTxt->SetText(model.InfoDesStr(_type));
    v.ShowWarning(isManagerShort ? FillText(Localized("MachinePanel_NeedManager"), manager->GetName(), model.GetNextNeedManagerLv()) : "");
    bool paysGems = !isIncome && model.SpeedNextLevelIsJump();
    bool canPay = paysGems ? player.GetGem() >= costStar : player.GetMoney() >= cost;
    v.Btn->SetInteractable(canPay && !isManagerShort && !isMax);
}

// The level rises first; listeners then show it, and the price that was seen is paid.
void MachineItem::LevelUp() {
    if (!view_ || !_machineModel) return;
    UpgradeItemHandler& model = *_machineModel;
    BigInteger price = cost;
    int gems = costStar;
    PlayerModel& player = *DataStatic::player();
    PlaySound("upgrade");
    Tweens::CompleteAll(view_->BuildIcon.Get());
    Tweens::Punch(view_->BuildIcon.Get(), Tweens::Punched::Scale, {0.15f, 0.15f, 0}, 0.25f, 4);
    bool paysGems = false;
    if (_type == OperationType::Speed) {
        if (model.IsSpeedLvMax()) return;
        model.SetSpeedLv(model.GetCurrentSpeedLv() + 1);
        paysGems = model.SpeedCurrentLevelIsJump();
    } else {
        if (model.IsIncomeLvMax()) return;
        model.SetIncomeLv(model.GetCurrentIncomeLv() + 1);
    }
    if (paysGems) player.SetGem(player.GetGem() - gems, false, "Machine");
    else player.SetMoney(player.GetMoney() - price, false);
    Ask<IBadges>().InspectCollection();
}

#include "ui/management/MachineItem.h"

#include "core/EvtDispatcher.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "framework/AppStatic.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/IFactoryIncome.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorlds.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/Wallet.h"

static const Wallet& WorldCoins() { return Wallet::OfWorld(AppStatic().GameType); }

// A level can lower the line's income, because the machine then takes fish that other machines need. If larger loads of the line's ship
// would make up for that, returns the text that says so.
static std::string LargerLoads(UpgradeItemHandler& handler, OperationType type) {
    auto* machine = dynamic_cast<MachineModel*>(&handler);
    if (!machine || !Service<IFactoryIncome>().CanLargerLoadsCompensate(*machine, type)) return "";
    return FillText(Localized("Mission_UpGrade_Wharf"), Localized(std::string(EnumName(machine->GetSeaFoodType()))));
}

MachineItem::MachineItem(GameObject& row) : UpgradeRow(row) {
    EvtDispatcher::AddListener(Events::OnMachineIncomeEvol, {this, &MachineItem::OnMachineIncomeEvol});
}

void MachineItem::UpdateUI(OperationType type, UpgradeItemHandler& model, const std::vector<OperationType>& shakeTypes) {
    UpgradeRowCom& v = View();
    bool isSame = _machineModel == &model, isIncome = type == OperationType::InCome;
    if (!isSame) OnItemChanged();
    _type = type;
    _machineModel = &model;
    int level = isIncome ? model.GetCurrentIncomeLv() : model.GetCurrentSpeedLv();
    int from = isIncome ? model.GetCurrentIncomeJumpLv() : model.GetCurrentSpeedJumpLv();
    int jump = isIncome ? model.GetNextIncomeJumpLv() : model.GetNextSpeedJumpLv();
    bool isMax = isIncome ? model.IsIncomeLvMax() : model.IsSpeedLvMax(), isJumpNext = !isMax && level + 1 == jump;
    if (isJumpNext) PauseBeforeJump(jump);
    cost = isIncome ? model.GetCurrentIncomeLvUpCost() : model.GetCurrentSpeedLvUpCost();

    v.TitleTxt->SetText(model.InfoTitleStr(type));
    v.DescTxt->SetText(model.InfoDesStr(type));
    v.BuildIconImg->SetSprite(model.IconStr(type));
    bool paysGems = !isIncome && model.SpeedNextLevelIsJump();
    v.ShowPrice(paysGems ? Wallet::Gems().picture : WorldCoins().picture, model.ButtonInfoStr(type));
    v.ShowLevel(level, isMax ? jump - 1 : from, jump, isSame);
    v.ShowMax(isMax);
    std::string change = isMax ? "" : model.NextLevelDesc(type);
    v.ShowChange(change);
    v.ShowEvolve(isJumpNext);
    v.Next->SetActive(!isMax && model.OpenNextShowIcon(type));
    ShowNext(model, jump);
    bool isShort = IsManagerLevelTooLow();
    std::string missing = change.starts_with('-') ? LargerLoads(model, type) : "";
    if (isShort) missing = FillText(Localized("Common_Require"), model.GetManager()->GetName() + " " + FillText(Localized("Common_Lv"), model.GetNextNeedManagerLv()));
    v.ShowWarning(missing);
    bool canPay = paysGems ? Wallet::Gems().Has(model.GetNextEvolDiamond()) : WorldCoins().Has(cost);
    Allow(canPay && !isShort && !isMax, Contains(shakeTypes, type));
}

// Shows what the next jump brings: more boxes, a new product, or a higher income.
void MachineItem::ShowNext(UpgradeItemHandler& model, int jump) {
    UpgradeRowCom& v = View();
    bool isChristmas = AppStatic().GameType == GameType::Christmas, isBench = model.GetNeedFishCount() < 1;
    bool bringsProduct = model.BringsProduct(jump);
    v.NextLvTxt->SetText(FillText(Localized("Common_Lv"), jump));
    if (_type == OperationType::Speed) {
        v.NextImg->SetSprite(model.ItemIcon());
        v.NextTxt->SetText(fmt::format("×{}", model.GetCurrentCaseGenerateTimes() + 1));
    } else if (bringsProduct || (isBench && !isChristmas)) {
        v.NextImg->SetSprite(model.GetNextShowIcon());
        v.NextTxt->SetText(Localized("Common_New"));
    } else {
        v.NextImg->SetSprite(model.ProfitIconImg());
        v.NextTxt->SetText(FillText("×{0:0.#}", model.GetNextIncomJumpValue() / std::max(model.GetCurrentIncomeJumpValue(), 1.0f)));
    }
}

bool MachineItem::IsManagerLevelTooLow() { return _type == OperationType::InCome && _machineModel->IsManagerLevelTooLow(); }

// Pays the price that was shown.
bool MachineItem::OnClickLvUpBtn() {
    constexpr int MaxTutorialLevel = 24;  // above this income level, upgrades wait for the end of the first tutorial
    if (!IsShown() || !_machineModel) return false;
    UpgradeItemHandler& model = *_machineModel;
    bool isIncome = _type == OperationType::InCome;
    if (isIncome ? model.IsIncomeLvMax() : model.IsSpeedLvMax()) return false;
    if (isIncome && model.GetCurrentIncomeLv() > MaxTutorialLevel && !Service<ITutorials>().HasFinishNewerTutorial()) return false;
    Tweens::CompleteAll(View().BuildIcon.Get());
    Tweens::Punch(View().BuildIcon.Get(), Tweens::Punched::Scale, {0.15f, 0.15f, 0}, 0.25f, 4);
    model.BuyLevel(_type, cost);
    Service<IBadges>().InspectCollection();
    return true;
}

void MachineItem::OnClickDisBtn() {
    if (!IsShown() || !_machineModel) return;
    if (IsManagerLevelTooLow()) EvtDispatcher::Trigger(Events::OnClickDisMachineLevelUp, {dynamic_cast<Tracked*>(_machineModel.Get())});
    else if (_type == OperationType::Speed && _machineModel->SpeedNextLevelIsJump()) OpenShop("Gem2", "MachineItemGem");
    else UpgradeRow::OnClickDisBtn();
}

// [machine id, its model]
void MachineItem::OnMachineIncomeEvol(const EventArgs& args) {
    if (_type != OperationType::InCome || !args.Has(1)) return;
    constexpr int Above = -10086;  // id of the bubble that shows a jump of the income
    auto* model = args.Get<UpgradeItemHandler*>(1);
    GameObject* machine = model ? Service<IWorlds>().MachineObject(AppStatic().GameType, model->GetId()) : nullptr;
    if (machine) EvtDispatcher::Trigger(Events::OnShowUpGradeValue, {Vector3(0, 2, 0), machine, Above, model->GetCurrentIncomeJumpValue()});
}

#include "ui/management/MachineItem.h"

#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"

class MachineItemCom : public PanelView {
    LISTED
public:
    Ref<Text> NowLvTxt, TitleTxt, DescTxt, NextLv, NextShowTxt, ButtonInfoTex;
    Ref<Image> BuildIconImg, IconImg, NextShowIcon;
    Ref<AnimateSlider> Slider;
    Ref<AdvanceButton> Btn;
    Ref<GameObject> BuildIcon, NextShow;
    void Awake() override {
        Bind(NowLvTxt, "NowLvTxt");
        Bind(TitleTxt, "TitleTxt");
        Bind(DescTxt, "DescTxt");
        Bind(NextShow, "NextShow");
        Bind(NextLv, "NextShow/NextLv");
        Bind(NextShowTxt, "NextShow/NextShowTxt");
        Bind(NextShowIcon, "NextShow/NextShowIcon");
        Bind(ButtonInfoTex, "Btn/Price/Label");
        Bind(IconImg, "Btn/Price/Icon");
        Bind(BuildIcon, "BuildIcon");
        Bind(BuildIconImg, "BuildIcon/BuildIconImg");
        Bind(Slider, "Slider");
        Bind(Btn, "Btn");
    }
};
FIELDS_OF(MachineItemCom, PanelView)

MachineItem::MachineItem(GameObject& row, OperationType type) : view_(row.Get<MachineItemCom>()), _type(type) {
    view_->Btn->OnClick().Add({this, &MachineItem::LevelUp});
    view_->Btn->SetCanContinuousClick(true);
}

void MachineItem::UpdateUI(UpgradeItemHandler& model) {
    MachineItemCom& v = *view_;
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
    v.NowLvTxt->SetText(FillText(Localized("MachinePanel_Lv"), level));
    v.BuildIconImg->SetSprite(model.IconStr(_type));
    v.IconImg->SetSprite(isIncome ? model.ProfitIconImg() : model.ItemIconImg());
    v.ButtonInfoTex->SetText(model.ButtonInfoStr(_type));
    v.Slider->SetRange(float(isMax ? jump - 1 : from), float(jump));
    v.Slider->SetValue(float(level), isSame);
    v.NextShow->SetActive(!isMax && model.OpenNextShowIcon(_type));
    v.NextLv->SetText(FillText(Localized("MachinePanel_Lv"), jump));
    v.NextShowIcon->SetSprite(isIncome ? model.ProfitIconImg() : model.ItemIcon());
    float factor = isIncome ? model.GetNextIncomJumpValue() / std::max(model.GetCurrentIncomeJumpValue(), 1.0f) : float(model.GetCurrentCaseGenerateTimes() + 1);
    v.NextShowTxt->SetText(fmt::format("×{:.3g}", factor));

    PlayerModel& player = *DataStatic::player();
    ManagerModel* manager = isIncome && isJumpNext ? model.GetManager() : nullptr;
    bool isManagerShort = manager && manager->GetLv() < model.GetNextNeedManagerLv();
    v.DescTxt->SetText(isManagerShort ? FillText(Localized("MachinePanel_NeedManager"), manager->GetName(), model.GetNextNeedManagerLv()) : model.InfoDesStr(_type));
    bool paysGems = !isIncome && model.SpeedNextLevelIsJump();
    bool canPay = paysGems ? player.GetGem() >= costStar : player.GetMoney() >= cost;
    v.Btn->SetNormalPic(paysGems ? "ui/button_purple" : "ui/button_green");
    v.Btn->SetInteractable(canPay && !isManagerShort && !isMax);
    v.Btn->Object()->SetActive(!isMax);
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

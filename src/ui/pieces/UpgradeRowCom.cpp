#include "ui/pieces/UpgradeRowCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "models/Texts.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/Wallet.h"

FIELDS_OF(UpgradeRowCom, PanelView)

void UpgradeRowCom::ShowLevel(int level, int from, int to, bool glides) {
    LvTxt->SetText(FillText(Localized("Common_Lv"), level));
    Slider->SetRange(float(from), float(to));
    Slider->SetValue(float(level), glides);
}

void UpgradeRowCom::ShowPrice(const std::string& picture, const std::string& price) {
    Btn->SetCurrency(picture, picture == Wallet::Gems().picture);
    CostImg->SetSprite(picture);
    CostTxt->SetText(price);
}

void UpgradeRowCom::ShowWarning(const std::string& text) {
    WarningTxt->SetText(text);
    WarningTxt->Object()->SetActive(!text.empty());
    DescTxt->Object()->SetActive(text.empty());
}

void UpgradeRowCom::ShowChange(const std::string& text) {
    ChangeTxt->SetText(text);
    ChangeTxt->SetColor((text.starts_with('+') ? GainTxt : WarningTxt)->Color());
    ChangeTxt->Object()->SetActive(!text.empty());
}

void UpgradeRowCom::ShowEvolve(bool isNext) {
    isEvolveNext = isNext;
    BtnTitleTxt->SetText(Localized(isNext ? "MachinePanel_EVOLVE" : "MachinePanel_UPGRADE"));
    Btn->SetNormalPic(isNext ? "Texture/Common/btn_orange" : "Texture/Common/btn_green");
}

void UpgradeRowCom::ShowMax(bool isMax) {
    for (GameObject* part : {Btn->Object(), CostIcon.Get()}) part->SetActive(!isMax);
    Need<Image>(Slider->Object(), "Fill")->SetSprite(isMax ? "ui/fill_green" : "ui/fill_teal");
    MaxLvText->SetActive(isMax);
}

void UpgradeRowCom::Pulse() { Attention::Pulse(Btn->Object()); }

#include "ui/pieces/UpgradeRowCom.h"

#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "models/Texts.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/Wallet.h"

FIELDS_OF(UpgradeRowCom, PanelView)

void UpgradeRowCom::Awake() {
    Bind(TitleTxt, "Layout/Center/Infos/Title");
    Bind(LvTxt, "Layout/Center/Infos/Lv");
    Bind(DescTxt, "Layout/Center/TopDesc");
    Bind(WarningTxt, "Layout/Center/Warning");
    Bind(BuildIcon, "Layout/BuildIcon");
    Bind(BuildIconImg, "Layout/BuildIcon/Icon");
    Bind(Slider, "Layout/Center/ProgressBg/Progress/mask/Slider");
    Bind(Btn, "Layout/Btn");
    Bind(BtnTitleTxt, "Layout/Btn/BtnTitle");
    Bind(CostIcon, "Layout/CostIcon");
    Bind(CostImg, "Layout/CostIcon/Buttom/Icon");
    Bind(CostTxt, "Layout/CostIcon/Buttom/Info");
    Bind(MaxLvText, "Layout/MaxText");
    Bind(Next, "Layout/Next");
    Bind(NextLvTxt, "Layout/Next/Lv");
    Bind(NextImg, "Layout/Next/Icon");
    Bind(NextTxt, "Layout/Next/Info");
    Bind(MoneyIcon, "Layout/MoneyIcon");
    Bind(ValueTxt, "Layout/MoneyIcon/Info");
    Bind(ValueImg, "Layout/MoneyIcon/Info/Icon");
    Bind(GainTitleTxt, "Layout/Center/Desc");
    Bind(GainTxt, "Layout/Center/Desc/nextUp");
    Bind(ReduceTxt, "Layout/Center/Reduce");
    Bind(ReduceNextTxt, "Layout/Center/Reduce/nextUp");
    Bind(AddTxt, "Layout/Center/Add");
    Bind(AddNextTxt, "Layout/Center/Add/nextUp");
}

void UpgradeRowCom::ShowLevel(int level, int from, int to, bool glides) {
    LvTxt->SetText(FillText(Localized("Common_Lv"), level));
    Slider->SetRange(float(from), float(to));
    Slider->SetValue(float(level), glides);
}

void UpgradeRowCom::ShowPrice(const std::string& picture, const std::string& price, bool isSameThing) {
    if (isSameThing && CostImg->SpriteName() != picture) Btn->RestForAMoment();
    Btn->SetWakesUnderFinger(picture != Wallet::Of(ePropId::Gem).picture);
    CostImg->SetSprite(picture);
    CostTxt->SetText(price);
}

void UpgradeRowCom::ShowWarning(const std::string& text) {
    WarningTxt->SetText(text);
    WarningTxt->Object()->SetActive(!text.empty());
    DescTxt->Object()->SetActive(text.empty());
}

void UpgradeRowCom::ShowEvolve(bool isNext) {
    BtnTitleTxt->SetText(Localized(isNext ? "MachinePanel_EVOLVE" : "MachinePanel_UPGRADE"));
    Btn->SetNormalPic(isNext ? "Texture/Common/btn_orange" : "Texture/Common/btn_green");
}

void UpgradeRowCom::ShowMax(bool isMax) {
    for (GameObject* part : {Btn->Object(), CostIcon.Get(), Slider->Object()}) part->SetActive(!isMax);
    MaxLvText->SetActive(isMax);
}

void UpgradeRowCom::Pulse() { Attention::Pulse(Btn->Object()); }

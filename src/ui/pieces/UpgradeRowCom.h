#pragma once
// The widgets of one upgrade, the same for machines, ships, market rooms and benches. Who shows a thing fills in what is his and
// leaves the looks to the row. Template: UpgradeRow.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/AnimateSlider.h"

class UpgradeRowCom : public PanelView {
    LISTED
public:
    Ref<Text> TitleTxt, LvTxt, DescTxt, WarningTxt;
    Ref<Image> BuildIconImg;
    Ref<GameObject> BuildIcon;
    Ref<AnimateSlider> Slider;
    Ref<AdvanceButton> Btn;
    Ref<Text> BtnTitleTxt, CostTxt;
    Ref<Image> CostImg;
    Ref<GameObject> CostIcon, MaxLvText;
    // What the next milestone brings
    Ref<GameObject> Next;
    Ref<Text> NextLvTxt, NextTxt;
    Ref<Image> NextImg;
    // In some rows: the present value, what a level adds, and an old beside a new value
    Ref<GameObject> MoneyIcon;
    Ref<Text> ValueTxt, GainTitleTxt, GainTxt, ReduceTxt, ReduceNextTxt, AddTxt, AddNextTxt;
    Ref<Image> ValueImg;

    void ShowLevel(int level, int from, int to, bool glides);
    // The picture tells the kind of money. When that changes for the same thing, a finger already on its way doesn't pay it.
    void ShowPrice(const std::string& picture, const std::string& price, bool isSameThing);
    void ShowWarning(const std::string& text);  // in place of the description; empty for none
    void ShowEvolve(bool isNext);               // "Evolve" on orange, or "Upgrade" on green
    void ShowMax(bool isMax);
    void Pulse();                               // the button
    void Awake() override;
};

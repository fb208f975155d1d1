#pragma once
// The widgets of a row that sells levels, such as that of a machine or a ship. Panels set the values and leave the looks to this class.
// Template: UpgradeRow.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/AnimateSlider.h"

class UpgradeRowCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Layout/Center/Infos/Title"};
    Part<Text> LvTxt{this, "Layout/Center/Infos/Lv"};
    Part<Text> DescTxt{this, "Layout/Center/TopDesc"};
    Part<Text> WarningTxt{this, "Layout/Center/Warning"};
    Part<Image> BuildIconImg{this, "Layout/BuildIcon/Icon"};
    Part<GameObject> BuildIcon{this, "Layout/BuildIcon"};
    Part<AnimateSlider> Slider{this, "Layout/Center/ProgressBg/Progress/mask/Slider"};
    Part<AdvanceButton> Btn{this, "Layout/Btn"};
    Part<Text> BtnTitleTxt{this, "Layout/Btn/BtnTitle"};
    Part<Text> CostTxt{this, "Layout/CostIcon/Buttom/Info"};
    Part<Image> CostImg{this, "Layout/CostIcon/Buttom/Icon"};
    Part<GameObject> CostIcon{this, "Layout/CostIcon"};
    Part<GameObject> MaxLvText{this, "Layout/MaxText"};
    Part<GameObject> Hand{this, "Layout/Hand"};
    // These widgets usually show what the next jump brings.
    Part<GameObject> Next{this, "Layout/Next"};
    Part<Text> NextLvTxt{this, "Layout/Next/Lv"};
    Part<Text> NextTxt{this, "Layout/Next/Info"};
    Part<Image> NextImg{this, "Layout/Next/Icon"};
    // Some rows show these widgets: the present value, what the next level adds, and the present value beside the next one.
    Part<GameObject> MoneyIcon{this, "Layout/MoneyIcon"};
    Part<Text> ValueTxt{this, "Layout/MoneyIcon/Info"};
    Part<Text> GainTitleTxt{this, "Layout/Center/Desc"};
    Part<Text> GainTxt{this, "Layout/Center/Desc/nextUp"};
    Part<Text> ReduceTxt{this, "Layout/Center/Reduce"};
    Part<Text> ReduceNextTxt{this, "Layout/Center/Reduce/nextUp"};
    Part<Text> AddTxt{this, "Layout/Center/Add"};
    Part<Text> AddNextTxt{this, "Layout/Center/Add/nextUp"};
    Part<Image> ValueImg{this, "Layout/MoneyIcon/Info/Icon"};
    Part<Text> ChangeTxt{this, "Layout/Center/Change"};

    bool isEvolveNext = false;

    void ShowLevel(int level, int from, int to, bool glides);
    void ShowPrice(const std::string& picture, const std::string& price);  // picture: sprite of the currency
    void ShowWarning(const std::string& text);                             // replaces the description; empty for none
    void ShowChange(const std::string& text);                              // what the next level changes, with + or -; empty for none
    void ShowEvolve(bool isNext);                                          // true: "Evolve" on orange, false: "Upgrade" on green
    void ShowMax(bool isMax);
    void Pulse();  // draws attention to the button
};

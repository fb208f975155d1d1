#pragma once
// The values of a house in the town, and the button that builds, upgrades or evolves it. Used as a row in the list of all houses, and in
// the sheet of a single house.
#include "events/town/GradeStars.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class TownBuildingModel;

class TownBuildingUIShowItemCom : public PanelView {
    REFLECTED
public:
    Ref<Text> TitleTxt, nextPopularityRewardTxt;
    Part<Text> BuildingLvTxt{this, "Built/Level/lvTxt"};
    Part<Text> rewardTxt{this, "Built/Income/Value/rewardTxt"};
    Part<Text> durationTxt{this, "Built/Duration/Value/rewardTxt"};
    Part<Text> popularityRewardTxt{this, "Built/popularity/Value/rewardTxt"};
    Ref<Text> UnlockLimitTxt;
    Part<Text> BonusRewardTxt{this, "Built/Bonus/rewardTxt"};
    Part<Text> NextTxt{this, "Built/Bonus/Next/Num"};
    Part<Text> nextUpTxt{this, "Built/Bonus/Next/Right/nextUp"};
    Part<Text> DebrisCountTxt{this, "Built/Debris/Value/lvTxt"};
    Part<Text> BtnTitleTxt{this, "BuildBtn/BtnTitle"};
    Part<Text> CostTxt{this, "BuildBtn/CostInfo/Cost"};
    Ref<Image> IconImg, BonusImg;
    Part<Image> DebrisIcon{this, "Built/Debris/Value/icon"};
    Part<Image> CostIconImg{this, "BuildBtn/CostInfo/CostIcon"};
    Ref<GameObject> nextPopularityGo, Lock, Grade;
    Part<GameObject> Built{this, "Built"};  // shown only for a house that is built
    Part<GameObject> NextRewardGo{this, "Built/Bonus/Next/Right"};
    Part<GameObject> MaxText{this, "Built/MaxText"};
    Part<GradeStars> StarRoot{this, "Built/Star"};
    Part<AdvanceButton> BuildBtn{this, "BuildBtn"};
    void Awake() override;
};

class TownBuildingUIShowItem : public BaseItemAdapter {
public:
    TownBuildingUIShowItem() = default;
    explicit TownBuildingUIShowItem(GameObject* view) { Init(view); }
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // `param`: a TownBuildingModel*
    void Show(TownBuildingModel& building);
    void SetSourcePage(const std::string& page) { sourcePage = page; }

private:
    void ShowCard(bool isBuilt);
    void ShowPrice();
    void GetBtnCB();
    void GetDisBtnCB();
    Ref<TownBuildingUIShowItemCom> m_panel;
    Ref<TownBuildingModel> model;
    std::string sourcePage = "TownBuildingsFullPanel";
};

#pragma once
// All that a house of the town tells of itself, and the button that builds it, raises it or brings it over a step. It is a row of the list
// of all houses, and fills the sheet of a single one.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class AdvanceButton;
class GradeStars;
class TownBuildingModel;

class TownBuildingUIShowItemCom : public PanelView {
    LISTED
public:
    Ref<Text> TitleTxt, BuildingLvTxt, rewardTxt, durationTxt, popularityRewardTxt, nextPopularityRewardTxt;
    Ref<Text> BonusRewardTxt, NextTxt, nextUpTxt, DebrisCountTxt, UnlockLimitTxt, BtnTitleTxt, CostTxt;
    Ref<Image> IconImg, DebrisIcon, CostIconImg, BonusImg;
    Ref<GameObject> Built, nextPopularityGo, NextRewardGo, Lock;  // the first holds what only a house that stands has
    Ref<GradeStars> StarRoot;
    Ref<AdvanceButton> BuildBtn;
    void Awake() override;
};

class TownBuildingUIShowItem : public BaseItemAdapter {
public:
    TownBuildingUIShowItem() = default;
    explicit TownBuildingUIShowItem(GameObject* view) { Init(view); }
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a TownBuildingModel*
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
    bool isInPieces_ = false;  // what the shown price is paid in
};

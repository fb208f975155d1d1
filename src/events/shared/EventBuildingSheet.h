#pragma once
// The sheet of a building in an event world: its manager, the income per visit and what the next level adds to it, the progress to the next
// jump, and a button that upgrades the building, repeatedly while it is held. A world derives from it and adds what else its buildings have.
// The template must use the widget names of EventBuildingSheetCom.
#include "engine/ui/Widget.h"
#include "events/shared/EventBuildingModel.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "ui/pieces/WorldSheet.h"

class ManagerNode;

class EventBuildingSheetCom : public PanelView {
    REFLECTED
public:
    Part<Text> TittleTxt{this, "MainBg/Tittle"};
    Part<Text> IncomeTxt{this, "MainBg/Top/Income"};
    Part<Text> rewardTxt{this, "MainBg/Top/Income/rewardTxt"};
    Part<Text> LvTxt{this, "MainBg/Top/LvBg/LvTxt"};
    Part<Text> NextShowTxt{this, "MainBg/Top/Slider/NextShowIcon/Bg/Txt"};
    Part<Text> JumpLvTxt{this, "MainBg/Top/Slider/NextShowIcon/LvTxt"};
    Part<Text> BtnTitleTxt{this, "MainBg/Top/BuildBtn/CostInfo/BtnTitle"};
    Part<Text> CostTxt{this, "MainBg/Top/BuildBtn/CostInfo/Cost"};
    Part<Bar> slider{this, "MainBg/Top/Slider"};
    Part<Image> CostIconImg{this, "MainBg/Top/BuildBtn/CostInfo/CostIcon"};
    Part<GameObject> NextShowIcon{this, "MainBg/Top/Slider/NextShowIcon"};
    Part<GameObject> managerNode{this, "MainBg/Top/ManagerNode/ManagerNode"};
    Part<GameObject> Sheet{this, "MainBg"};
    Part<GameObject> Arrows{this, "ChangeBtn"};
    Part<AdvanceButton> BuildBtn{this, "MainBg/Top/BuildBtn"};
    Ref<GameObject> LvPlate;         // plate behind the level; null if the template has none
    float height = 0, barWidth = 0;  // height of the sheet with its button; width of its bar if there is a next jump
    void Awake() override;
};

class EventBuildingSheet : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<EventBuildingModel>;
    EventBuildingSheet();
    ~EventBuildingSheet() override;
    void Init() override;
    void Show(Finder& building);
    void InitData(EventBuildingModel& building);  // shows the building without moving the camera

protected:
    virtual void UpdateView();                       // called when the sheet opens and after each change
    virtual void ClickBuildDis();                    // called when the disabled button is tapped
    virtual float ExtraHeight() const { return 0; }  // additional height of the sheet

    EventBuildingModel& Building() const { return *model_; }

private:
    void Step(bool toRight) override;
    void Refresh();
    void ClickBuildBtn();
    Ref<EventBuildingSheetCom> view_;
    Ref<EventBuildingModel> model_;
    Ref<Finder> finder_;
    std::unique_ptr<ManagerNode> manager_;
};

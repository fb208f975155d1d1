#pragma once
// The sheet of a building of an event world: its manager, what a visit brings, the way to the next leap, and a button that raises it as long as
// it is held. A world derives from it and adds what its buildings have besides. The template names the widgets as EventBuildingSheetCom does.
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
    Part<Text> BtnTitleTxt{this, "MainBg/Top/BuildBtn/CostInfo/BtnTitle"};
    Part<Text> CostTxt{this, "MainBg/Top/BuildBtn/CostInfo/Cost"};
    Part<Bar> slider{this, "MainBg/Top/Slider"};
    Part<Image> CostIconImg{this, "MainBg/Top/BuildBtn/CostInfo/CostIcon"};
    Part<GameObject> NextShowIcon{this, "MainBg/Top/Slider/NextShowIcon"};
    Part<GameObject> managerNode{this, "MainBg/Top/ManagerNode/ManagerNode"};
    Part<GameObject> Sheet{this, "MainBg"};
    Part<GameObject> Arrows{this, "ChangeBtn"};
    Part<AdvanceButton> BuildBtn{this, "MainBg/Top/BuildBtn"};
    Ref<GameObject> LvPlate;  // where the level stands on one
    float height = 0, way = 0;  // of the sheet with its button; how long its bar is while there is a next leap
    void Awake() override;
};

class EventBuildingSheet : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<EventBuildingModel>;
    EventBuildingSheet();
    ~EventBuildingSheet() override;
    void Init() override;
    void Show(Finder& building);
    void InitData(EventBuildingModel& building);  // without a way on: the camera stays

protected:
    virtual void UpdateView();               // again with each change
    virtual bool IsBlocked() const { return false; }  // by something else than its price
    virtual void ClickBuildDis();            // a tap while it can't be paid, or is blocked
    virtual float RoomForMore() const { return 0; }  // so much higher is the sheet now

    EventBuildingModel& Building() const { return *model_; }

private:
    void Step(bool forward) override;
    void Refresh();
    void ClickBuildBtn();
    Ref<EventBuildingSheetCom> view_;
    Ref<EventBuildingModel> model_;
    Ref<Finder> finder_;
    std::unique_ptr<ManagerNode> manager_;
};

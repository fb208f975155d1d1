#pragma once
// What the top bars of all worlds share: counters of what the player owns, to which winnings fly before they count, and a mask for
// moments in which nothing may be touched. A bar is a template with <SmallPurse kind="Coupon"/> and the like below "Top/Currency",
// and "Top/Mask" over it all.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

enum class ePropId : int;
class BubbleHost;
class EventArgs;

class WorldTopBar : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9600; }
    WorldTopBar();
    ~WorldTopBar() override;
    void Init() override;
    void ChangeTopPanelShow(bool isShown);

protected:
    virtual void UpdateView();            // all counters
    virtual void UpdateMoney();           // those that rise all the time
    virtual void OnCover(bool isCovered);  // a panel needs the room, or has given it back
    virtual void CreateListManagerEffect();                             // his new cards
    void FlyThings(ePropId target, std::vector<std::string> pictures);  // cards and pieces to the menu below, while that is there

private:
    void UpdateCurrency(const EventArgs& args);
    void OnMoveMainNode(const EventArgs& args);
    void OnForceMoveMainNode();
    Routine Uncover();
    void ShowStrip(bool isShown);
    Routine uncovering_;
    std::unique_ptr<BubbleHost> bubbles_;  // what must be seen while the main screen makes room
};

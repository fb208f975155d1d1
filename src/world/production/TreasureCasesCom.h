#pragma once
// The treasure crate. It appears with its offer and rides on the belt of a random wharf, then on the end belt. Players who watch its video
// get coins. On a wharf's belt that stands still or is being tapped, a tap on the crate counts for the belt instead of starting the video.
#include "world/production/CasesCom.h"

class WharfCom;
struct WorkerTopBubbleInfo;

class TreasureCasesCom : public CasesCom {
    REFLECTED
public:
    TreasureCasesCom();
    ~TreasureCasesCom() override;
    void Awake() override;
    void OnClick() override;
    void OnReachEnd() override;
    bool IsSpecialCases() const override { return true; }

protected:
    void UpdateTap() override {}  // treasure crates always take taps, so there is nothing to update

private:
    void OnShowAdRewardGameObject(const EventArgs& args);
    void OnADFinish(const EventArgs& args);
    void HideWithButton();
    void Hide();
    Ref<WharfCom> wharf_;
    std::unique_ptr<WorkerTopBubbleInfo> offer_;  // the bubble with the video
};

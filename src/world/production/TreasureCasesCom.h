#pragma once
// The treasure crate. When its offer comes it rides on a random wharf's belt and then on the end belt; who watches its video is paid.
// While that belt stands still or is being turned, taps on the crate turn it.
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
    void UpdateTap() override {}  // a tap counts wherever it is

private:
    void OnShowAdRewardGameObject(const EventArgs& args);
    void OnADFinish(const EventArgs& args);
    void RideAway();
    void Hide();
    Ref<WharfCom> wharf_;
    std::unique_ptr<WorkerTopBubbleInfo> offer_;  // the video over it
};

#pragma once
// A running step of a tutorial. There is a class for each kind of step; TutorialPanel creates an object for each step.
#include <memory>

#include "tutorial/TutorialPanel.h"
#include "tutorial/TutorialScreen.h"

class StepRun : public Tracked, public ITutorialTouches {
public:
    // Splits a text at ";". Empty pages are kept: "A;;B;" has four.
    static std::vector<std::string> PagesOf(const std::string& text);
    static std::unique_ptr<StepRun> Make(TutorialPanel& panel, const TutorialStep& step);
    StepRun(TutorialPanel& panel, const TutorialStep& step) : panel_(panel), screen_(panel.Screen()), step_(step) {}
    void Begin();
    void StepGuarded();
    void End();
    bool IsFinish() const { return isFinish_; }
    void OnTargetPress() override {}
    void OnTargetTap() override {}
    void OnOtherTap() override;

protected:
    virtual void Start() {}
    virtual void Update() {}
    virtual void Exit() {}
    virtual void OnTap() {}  // called for each tap that the target doesn't get
    // Does the step for a player who can't. Returns false if that is impossible or was tried before.
    virtual bool DoForPlayer() { return false; }
    void BringIntoView(GameObject& target, float coveredBelow);
    // Ends the step. Further taps in the same frame don't reach its target.
    void Finish();
    void SkipMissing();  // ends the step because its target is missing
    // Calls the step's action, and marks the tutorial as finished if the step says so.
    void Act();
    float Seconds() const;  // real time since the step began or was done for the player
    TutorialPanel& panel_;
    TutorialPanelCom& screen_;
    const TutorialStep& step_;

private:
    template <class F>
    void Guard(F&& part);
    bool isFinish_ = false;
    double began_ = 0, nextCheck_ = 0;
    int taps_ = 0, lateTaps_ = 0;
};

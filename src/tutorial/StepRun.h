#pragma once
// A step of a tutorial while it runs: one class for each kind, made by the panel and used once.
#include <memory>

#include "tutorial/TutorialPanel.h"
#include "tutorial/TutorialScreen.h"

class StepRun : public Tracked, public ITutorialFingers {
public:
    static std::vector<std::string> PagesOf(const std::string& text);  // empty ones stay: "A;;B;" has four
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
    virtual void OnTap() {}  // anywhere but on its target
    virtual bool DoItForHim() { return false; }  // false: it can't be done, or was tried already
    void BringIntoView(GameObject& target, float coveredBelow);
    void Finish();          // no other tap of this frame reaches its target
    void SkipMissing();     // there is nothing to show
    void Act();             // what this step does
    float Seconds() const;  // since it began, in real time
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

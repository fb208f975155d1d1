#pragma once
// Plays one tutorial: a step after the other, each until the player or the game has done what it waits for. It lies over all panels,
// stays through a change of world, and never traps anybody: a step whose target is missing ends, one that fails is logged and left,
// and who has waited for a minute gets on with two taps.
#include "framework/ui/UIObject.h"
#include "tutorial/TutorialScript.h"

class StepRun;
class TutorialPanelCom;

class TutorialPanel : public CFramework::UIObject {
public:
    static bool Begin(const TutorialScript& script);  // false while another tutorial runs
    static TutorialPanel* Current();
    static void ShowSample();
    TutorialPanel();
    ~TutorialPanel() override;
    int GetCurrentSortLayer() override { return 9990; }
    void Init() override;
    void Close() override;
    void Step();  // each frame

    const TutorialScript* Script() const { return script_; }
    size_t Index() const { return index_; }  // of the step that runs
    TutorialPanelCom& Screen() const { return *m_panel; }

    // ---- for steps
    void ActAfter(float seconds, TutorialStep::Act act);  // once, in real time; never after the panel has closed
    bool SpeaksOn() const;                                // the guide, at the same place and after a breath at most
    void ShowGame(bool isShown);                          // the bars and menus of the harbour

private:
    struct Late {
        double due;
        TutorialStep::Act act;
    };
    void Enter();
    void Darken();
    size_t SkipWaits(size_t index, float breath) const;
    void Leave();
    void Finish();
    void LeadBack();
    void ActLate();
    Ref<TutorialPanelCom> m_panel;
    const TutorialScript* script_ = nullptr;
    size_t index_ = 0;
    Vector3 seen_{0};  // where the view was as it began, and how near
    float zoom_ = 0;
    std::unique_ptr<StepRun> run_, left_;  // a step may close the panel: it lives until the next one leaves
    std::vector<Late> late_;
};

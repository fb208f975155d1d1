#pragma once
// A question with two answers: ConfirmPanel::Ask({.title = ..., .text = ..., .answer = {this, &X::OnAnswer}}). Each is answered
// exactly once: by a button, or with its "stay" when another question takes its place or the world changes. Only the question
// which saved game counts is never replaced: what is asked meanwhile waits.
#include "framework/ui/UIObject.h"

struct Question {
    std::string title, text;           // without a text the card for it is left out
    std::string confirm, cancel;       // captions; "Yes" and "No" when empty
    Callback<void(bool)> answer;       // true: ConfirmBtn
    Callback<void()> closed;           // afterwards, whatever the answer
    bool stay = false;                 // the answer that changes nothing
    bool isBackAnAnswer = false;       // the Back key means "stay"
    bool isConfirmLesser = false;      // white; else both look alike, since the game has no say
    int layer = -1;                    // above the panels that are open
    bool mustBeAnswered = false;
};

class ConfirmPanelCom;

class ConfirmPanel : public CFramework::UIObject {
public:
    static void Ask(Question question);
    static void Ask(const CFramework::PanelClass& panel, Question question);  // on a panel class of its own
    static bool IsAsking();                                                   // any of them
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void Show(Question question);
    void Answer(bool yes);
    Ref<ConfirmPanelCom> m_panel;
    Question question_;
};

#pragma once
// A question with two answers: ConfirmPanel::Ask({.title = ..., .text = ..., .answer = {this, &X::OnAnswer}}). `answer` is called exactly
// once: with the button that the player taps, or with `answerOnClose` if the question is closed in another way, for example by another question or a
// change of world. A question with mustBeAnswered is never replaced: other questions wait for it.
#include "framework/ui/UIObject.h"

struct Question {
    std::string title, text;      // without a text, the card behind it is hidden
    std::string confirm, cancel;  // captions of the buttons; "Yes" and "No" if empty
    Callback<void(bool)> answer;  // true: ConfirmBtn
    Callback<void()> closed;      // called after `answer`, whatever the answer is
    bool answerOnClose = false;   // the answer that changes nothing
    bool isBackAnAnswer = false;  // the Back key answers with `answerOnClose`
    // Makes ConfirmBtn white, and therefore less prominent. By default, both buttons look the same.
    bool isConfirmLesser = false;
    int layer = -1;  // sort layer; -1: the panel's usual one
    bool mustBeAnswered = false;
};

class ConfirmPanelCom;

class ConfirmPanel : public CFramework::UIObject {
public:
    static void Ask(Question question);
    static void Ask(const CFramework::PanelClass& panel, Question question);  // for a question with its own panel class
    static bool IsAsking();                                                   // whether any question is open
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void Show(Question question);
    void Answer(bool yes);
    Ref<ConfirmPanelCom> m_panel;
    Question question_;
};

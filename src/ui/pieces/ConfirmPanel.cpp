/*
 * Asks one question at a time and makes sure that each is answered before the next one appears.
 * Ask() closes a question that may be replaced, or queues the new one behind a question that must
 * stay. Both buttons and every other way of closing end in Close(), the one place where an open
 * question's callbacks run. Close() then opens the next question in the queue, unless a callback
 * has just asked one. The open question and the queue are shared through the Context, not kept in
 * the panel.
 */
#include "ui/pieces/ConfirmPanel.h"

#include <deque>

#include "engine/Context.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"

class ConfirmPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Bg/Bg2/TitleTxt"};
    Part<Text> ContentTxt{this, "Bg/Bg2/ContentTxt"};
    Part<Text> ConfirmTxt{this, "Bg/Bg2/ConfirmBtn/Title"};
    Part<Text> CloseTxt{this, "Bg/Bg2/CancelBtn/Title"};
    Part<Button> ConfirmBtn{this, "Bg/Bg2/ConfirmBtn"};
    Part<Button> CloseBtn{this, "Bg/Bg2/CancelBtn"};
    Part<GameObject> Frame{this, "Bg/Bg2"};
    Part<GameObject> Card{this, "Bg/Bg2/Card"};
};
FIELDS_OF(ConfirmPanelCom, PanelView)
PANEL(ConfirmPanel)
PANEL_SAMPLE(ConfirmPanel)

namespace {
struct Questions {
    // The open question's panel, or null.
    Ref<ConfirmPanel> asked;
    // Belongs to `asked` and means nothing while that is null.
    bool mustBeAnswered = false;
    // First in, first out. Each question keeps the panel class that it was asked with.
    std::deque<std::pair<const CFramework::PanelClass*, Question>> waiting;
};
Questions& All() { return Context::Of<Questions>(); }
}  // namespace

bool ConfirmPanel::IsAsking() { return bool(All().asked); }
void ConfirmPanel::Ask(Question question) { Ask(CFramework::PanelClassOf<ConfirmPanel>(), std::move(question)); }

void ConfirmPanel::Ask(const CFramework::PanelClass& panel, Question question) {
    Questions& all = All();
    // This runs the old question's callbacks with its answerOnClose. They may ask something
    // themselves, which is why `asked` is checked again below.
    if (all.asked && !all.mustBeAnswered) Mgr::uiMgr()->Close(all.asked.Get(), true, false);
    if (all.asked) {  // the open question must be answered, or its callbacks have asked another
        all.waiting.emplace_back(&panel, std::move(question));
        return;
    }
    // The class must create a ConfirmPanel or a class derived from it, because the cast doesn't
    // check this.
    auto* opened = static_cast<ConfirmPanel*>(Mgr::uiMgr()->Add(panel, true));
    if (opened) return opened->Show(std::move(question));
    // If the panel can't be opened, the caller still gets its answer, as if the question had been
    // closed at once.
    question.answer(question.answerOnClose);
    question.closed();
}

void ConfirmPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<ConfirmPanelCom>();
    m_panel->ConfirmBtn->OnClick().Add({this, [this] { Answer(true); }});
    m_panel->CloseBtn->OnClick().Add({this, [this] { Answer(false); }});
}

// Meant to run once per panel: without a text, it reduces the current height, and a second call
// would reduce it again.
void ConfirmPanel::Show(Question question) {
    constexpr float Text = 204;
    question_ = std::move(question);
    All().asked = this;
    canBack = question_.isBackAnAnswer;
    All().mustBeAnswered = isSystemUI = question_.mustBeAnswered;  // such a question stays open when the world changes
    auto caption = [](const std::string& own, const char* usual) { return own.empty() ? Localized(usual) : own; };
    m_panel->TitleTxt->SetText(question_.title);
    m_panel->ContentTxt->SetText(question_.text);
    m_panel->ConfirmTxt->SetText(caption(question_.confirm, "Common_Yes"));
    m_panel->CloseTxt->SetText(caption(question_.cancel, "Common_No"));
    if (question_.isConfirmLesser) Need<Image>(m_panel->ConfirmBtn->Object())->SetSprite("ui/button_white");
    if (question_.text.empty()) {
        m_panel->ContentTxt->Object()->SetActive(false);
        m_panel->Card->SetActive(false);
        // The frame loses the 204 units that the hidden card took up.
        m_panel->Frame->Rect()->SetHeight(m_panel->Frame->Rect()->Size().y - Text);
    }
    if (question_.layer < 0) return;
    SetCurrentSortLayer(question_.layer);
    // The mask has to move along with the panel, or they would end up in different layers.
    Mgr::uiMgr()->ChangeMaskSortLayer(question_.layer);
}

void ConfirmPanel::Answer(bool yes) {
    // Overwrites the default answer and leaves the call to Close(), so a tap can't answer twice.
    question_.answerOnClose = yes;
    Mgr::uiMgr()->Close(this, true, false);
}

// The callbacks may ask the next question immediately. Questions that were waiting come after it.
void ConfirmPanel::Close() {
    Questions& all = All();
    // Cleared before the callbacks, so that a question asked by them can open immediately instead
    // of closing this panel again. The comparison leaves another panel's entry alone.
    if (all.asked == this) all.asked.Clear();
    // Moved out of the panel, so the callbacks no longer depend on its fields.
    Question asked = std::exchange(question_, {});
    // A failing callback must not leave the mask and the panel on the screen.
    try {
        asked.answer(asked.answerOnClose);
        asked.closed();
    } catch (...) {
        LogFailure("the callbacks of a question");
    }
    Mgr::uiMgr()->CloseMask(this);
    UIObject::Close();
    // From here on, only the shared state is used, since the panel has been closed. If a callback
    // has asked a question, the queue waits until that one closes.
    if (all.asked || all.waiting.empty()) return;
    auto [panel, next] = std::move(all.waiting.front());
    // Removed before Ask(), which may itself change the queue.
    all.waiting.pop_front();
    Ask(*panel, std::move(next));
}

void ConfirmPanel::ShowSample() { Ask({.title = Localized("CloudDataPanel_BackToFactory")}); }

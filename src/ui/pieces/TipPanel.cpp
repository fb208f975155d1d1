#include "ui/pieces/TipPanel.h"

#include "core/SupportBehavior.h"
#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"

PANEL(TipPanel)
PANEL_SAMPLE(TipPanel)

int TipPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::TipPanel); }

static void FadeTip(GameObject& tip, float back, float text, float seconds) {
    GameObject *strip = tip.Find("BG"), *info = tip.Find("BG/InfoTxt");
    Tweens::KillAll(strip), Tweens::KillAll(info);
    Tweens::Fade(strip->Get<Image>(), back, seconds);
    Tweens::Fade(info->Get<Text>(), text, seconds);
}
static void Move(GameObject& tip, float to, float seconds) { Tweens::AnchorMove(&tip, {0, to}, seconds).SetEase(Ease::OutQuart); }

void TipPanel::Show(const std::string& info, float time) {
    if (auto* panel = Mgr::uiMgr()->Add<TipPanel>()) panel->AddTip(info, time);
}

void TipPanel::ShowSample() { Show(Localized("MainPanel_OpensWithCrates")); }

void TipPanel::AddTip(const std::string& info, float time) {
    GameObject* pattern = m_go()->Find("Root");
    GameObject* tip = pattern->Clone(pattern->Parent());
    Need<Text>(tip, "BG/InfoTxt")->SetText(info);
    tip->Rect()->SetAnchoredPosition({0, 1500});
    // All messages appear at the same position, so fade out the previous one.
    if (newest_) FadeTip(*newest_, 0, 0, 0.2f);
    newest_ = tip;
    FadeTip(*tip, 0.9f, 1, 0.5f);
    Move(*tip, std::min(500.0f, Canvas::ScreenUnits().y / 2 - 206), 0.5f);  // below the top bar
    ++showing_;
    SupportBehavior::AddCallbackAfter(time, {this, [this, kept = Ref<GameObject>(tip)] { Remove(kept); }}, false);
}

void TipPanel::Remove(Ref<GameObject> tip) {
    --showing_;
    if (!tip) return;
    FadeTip(*tip, 0, 0, 0.5f);
    Move(*tip, 2000, 0.7f);
    SupportBehavior::AddCallbackAfter(0.5f, {this, [this] {
                                                 if (showing_ == 0) CloseSelf();
                                             }}, false);
}

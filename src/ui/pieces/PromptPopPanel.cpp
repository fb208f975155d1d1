#include "ui/pieces/PromptPopPanel.h"

#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/Movers.h"
#include "models/Texts.h"

class PromptPopPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> Tip{this, "mask"};
};
FIELDS_OF(PromptPopPanelCom, PanelView)
PANEL(PromptPopPanel)
PANEL_SAMPLE(PromptPopPanel)

int PromptPopPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::PromptPopPanel); }
void PromptPopPanel::Init() { m_panel = View<PromptPopPanelCom>(); }

void PromptPopPanel::ShowStr(const std::string& showStr) {
    auto* panel = Mgr::uiMgr() ? Mgr::uiMgr()->Add<PromptPopPanel>() : nullptr;  // uiMgr() is null until start-up has created it
    if (panel) panel->InitView(showStr);
}

void PromptPopPanel::ShowBelowDialog(const std::string& text) {
    constexpr float Height = 96;  // where the message starts, in units above the screen's lower edge
    if (auto* panel = Mgr::uiMgr()->Add<PromptPopPanel>()) panel->InitView(text, Height);
}

// Additional seconds for texts of more than 12 letters.
static float TimeToRead(const std::string& text) {
    constexpr int Glance = 12;
    auto letters = std::count_if(text.begin(), text.end(), [](char c) { return (uint8_t(c) & 0xC0) != 0x80; });
    return float(std::max(int(letters) - Glance, 0)) * 0.1f;
}

// Messages usually rise at the bottom. If a sheet covers that position, they rise at the top, below the counters, because the player may be
// holding one of the sheet's buttons.
std::optional<float> PromptPopPanel::HeightAboveSheet() const {
    constexpr float Usual = 330, Upper = 280;
    const float screen = Canvas::ScreenUnits().y;
    for (Image* sheet : Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<Image>()) {
        if (sheet->SpriteName() != "ui/sheet") continue;
        float top = m_go()->ToLocal(sheet->Object()->Rect()->WorldCorners()[1]).y + screen / 2;
        if (top > Usual && top < screen - Upper) return screen - Upper;
    }
    return {};
}

void PromptPopPanel::InitView(const std::string& text, std::optional<float> height) {
    constexpr float Moment = 0.15f;  // seconds to fade in, and to fade out earlier messages
    if (!height) height = HeightAboveSheet();
    for (const Ref<Rises>& earlier : _tweens)  // fade out earlier messages, so that the newest is readable
        if (earlier) Tweens::Fade(earlier->Object()->Get<CanvasGroup>(), 0, Moment).SetUnscaled();
    GameObject* message = m_panel->Tip->Clone(m_go());
    if (height) message->Rect()->SetAnchoredPosition({0, *height});
    float longer = TimeToRead(text);
    message->Get<Rises>()->Linger(longer);
    auto* light = message->Get<CanvasGroup>();
    light->SetAlpha(0);
    Tweens::Fade(light, 1, Moment).SetUnscaled();
    Tweens::Fade(light, 0, 0.9f).SetDelay(0.7f + longer).SetEase(Ease::InOutSine).SetUnscaled();
    message->GetInChildren<Text>(true)->SetText(text);
    auto* way = message->Get<Rises>();
    way->OnArrived().Add({this, &PromptPopPanel::OnPopFinish});
    message->SetActive(true);
    _tweens.push_back(way);
}

void PromptPopPanel::OnPopFinish() {
    if (_tweens.size() < 2) Mgr::uiMgr()->Close<PromptPopPanel>();
    else _tweens.pop_front();
}

void PromptPopPanel::Close() {
    for (const Ref<Rises>& way : _tweens)
        if (way) way->Stop();
    UIObject::Close();
}

void PromptPopPanel::ShowSample() { ShowStr(Localized("MainPanel_OpensWithCrates")); }

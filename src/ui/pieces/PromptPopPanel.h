#pragma once
// A short message about what was just done, or why it wasn't: PromptPopPanel::ShowStr(text). Each message rises and fades out, earlier if
// another one appears.
#include <deque>
#include <optional>

#include "framework/ui/UIObject.h"

class PromptPopPanelCom;
class Rises;

class PromptPopPanel : public CFramework::UIObject {
public:
    static void ShowStr(const std::string& showStr);
    // For a message about a dialog that has just opened: it doesn't cover the dialog's price.
    static void ShowBelowDialog(const std::string& text);
    static void ShowSample();
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void InitView(const std::string& text, std::optional<float> height = {});
    std::optional<float> HeightAboveSheet() const;
    void OnPopFinish();
    Ref<PromptPopPanelCom> m_panel;
    std::deque<Ref<Rises>> _tweens;  // the last messages, oldest first; some may still be rising
};

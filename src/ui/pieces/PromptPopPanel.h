#pragma once
// Says in a few words what was just done, or why not: PromptPopPanel::ShowStr(text). Each message rises and fades; several may be
// on their way at once.
#include <deque>
#include <optional>

#include "framework/ui/UIObject.h"

class PromptPopPanelCom;
class Rises;

class PromptPopPanel : public CFramework::UIObject {
public:
    static void ShowStr(const std::string& showStr);
    static void ShowBelowDialog(const std::string& text);  // that has just opened: its price stays free
    static void ShowSample();
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void InitView(const std::string& text, std::optional<float> height = {});
    std::optional<float> HeightAboveSheet() const;
    void OnPopFinish();
    Ref<PromptPopPanelCom> m_panel;
    std::deque<Ref<Rises>> _tweens;  // the messages on their way, oldest first
};

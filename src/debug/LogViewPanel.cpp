#include "debug/LogViewPanel.h"

#include <fmt/ranges.h>

#include "framework/ui/Panel.h"

PANEL(LogViewPanel)
PANEL_SAMPLE(LogViewPanel)

void LogViewPanel::Init() {
    Need<Button>(m_go(), "Root/CloseBtn")->OnClick().Add({this, [] { Mgr::uiMgr()->Close<LogViewPanel>(); }});
}

void LogViewPanel::Open() {
    constexpr size_t Lines = 200;
    auto lines = Log::Find("");
    if (lines.size() > Lines) lines.erase(lines.begin(), lines.end() - Lines);
    Open(fmt::format("{}", fmt::join(lines, "\n")));
}

void LogViewPanel::Open(const std::string& text) {
    auto* panel = Mgr::uiMgr()->Add<LogViewPanel>();
    if (!panel) return;
    Need<Text>(panel->m_go(), "Root/List/Content/Lines")->SetText(text);
    Layout::Rebuild(*panel->m_go());
    Need<ScrollView>(panel->m_go(), "Root/List")->SetNormalized({0, 0});  // the newest lines are at the bottom
}

#pragma once
// Shows testers the last lines of the log or another text, above the debug panel.
#include "framework/ui/UIObject.h"

class LogViewPanel : public CFramework::UIObject {
public:
    static void Open();  // shows the last 200 lines
    static void Open(const std::string& text);
    static void ShowSample() { Open("info: Resource Manager Init\nerror: A step has failed"); }
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::LogViewPanel); }
    void Init() override;
};

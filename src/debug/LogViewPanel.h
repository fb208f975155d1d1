#pragma once
// The last lines of the log, or another text for testers, over whatever else is open.
#include "framework/ui/UIObject.h"

class LogViewPanel : public CFramework::UIObject {
public:
    static void Open();  // the last 200 lines
    static void Open(const std::string& text);
    static void ShowSample() { Open("info: Resource Manager Init\nerror: A step has failed"); }
    int GetCurrentSortLayer() override { return 9914; }
    void Init() override;
};

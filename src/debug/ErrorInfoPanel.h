#pragma once
// Shows testers the last 50 errors while the game runs, the newest at the top, each with its call stack. It is hidden until there is an error.
#include "engine/Log.h"
#include "framework/ui/UIObject.h"

class ErrorInfoPanelCom;

class ErrorInfoPanel : public CFramework::UIObject {
public:
    static constexpr size_t MaxLogs = 50;
    void Init() override;
    void Close() override;
    void CreateLog(Log::Level level, const std::string& condition, const std::string& stacktrace);
    void Refresh();

private:
    void InitData();
    void InitEvts();
    void OnClickClose();
    void OnClickClose4Ever();
    void OnOpenLog();
    void Show(bool isShown);
    Ref<ErrorInfoPanelCom> m_panel;
    std::vector<Ref<GameObject>> logs;  // oldest first
};

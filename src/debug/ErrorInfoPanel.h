#pragma once
// Shows errors while the game runs, for testers: the newest on top, the last 50, each with the functions that led there.
// Nothing is seen of it until there is one.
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

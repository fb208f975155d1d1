#pragma once
// Gives developers and testers money, chapters and information about the game, on the device itself. Outside debug mode, the panel only
// shows a field for the code of this build, which switches the mode on. A build without a code has no debug panel.
#include "framework/ui/UIObject.h"

class DebugPanelCom;
class DebugPanelItemCom;

class DebugPanel : public CFramework::UIObject {
public:
    static bool IsPartOfBuild();  // whether the build has a code that unlocks this panel
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::DebugPanel); }
    void Init() override;
    void Close() override;
    void RefreshDebugs();

    DebugPanelItemCom* AddFunction(const std::string& title, const std::string& btnTxt, const std::string& hideStr, Callback<void(const std::string&)> cb);
    DebugPanelItemCom* AddFunction(const std::string& title, const std::string& btnTxt, Callback<void()> cb);
    DebugPanelItemCom* AddFunction(const std::string& title);

private:
    DebugPanelItemCom* GetItemCom();
    void OnClickClose();
    void OnClickHideDebugPanelTitle();
    void OnUnlock(const std::string& code);
    std::string RowTexts() const;  // texts of all rows of this world, to notice changes
    Ref<DebugPanelCom> m_panel;
    std::vector<Ref<DebugPanelItemCom>> items;
    bool _open = false;
};

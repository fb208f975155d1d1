#pragma once
// Gives whoever works on the game money, chapters and a look behind the scenes, on the device in his hand. Until he has typed the code of
// this build it is one empty row; a build without a code has no such panel.
#include "framework/ui/UIObject.h"

class DebugPanelCom;
class DebugPanelItemCom;

class DebugPanel : public CFramework::UIObject {
public:
    static bool IsPartOfBuild();  // there is a code
    int GetCurrentSortLayer() override { return 9910; }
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
    std::string Written() const;  // on all rows of this world
    Ref<DebugPanelCom> m_panel;
    std::vector<Ref<DebugPanelItemCom>> items;
    bool _open = false;
};

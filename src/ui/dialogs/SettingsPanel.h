#pragma once
// The player's settings: music, sounds, vibration and language, the saved game in the cloud, and buttons for mail, privacy and gift codes.
#include "framework/ui/UIObject.h"

class SettingsPanelCom;

class SettingsPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void BindSwitches();
    void BindButtons();
    void ShowLanguage();
    void InitCloudData();
    void OnClickDebugBtn();
    Ref<SettingsPanelCom> m_panel;
    int onClickTime = 0;  // taps in a row on the title
    float resetTime = 0;
};

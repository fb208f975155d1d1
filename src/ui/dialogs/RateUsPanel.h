#pragma once
// Asks once how many stars the game deserves. Five stars open the store's review window or the game's page, fewer open a mail to the developers.
#include "framework/ui/UIObject.h"

class RateUsPanelCom;

class RateUsPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::RateUsPanel); }
    void Init() override;
    void Close() override;

private:
    void Choose(int stars);
    void OnRate();
    Ref<RateUsPanelCom> m_panel;
    int num = -1;  // stars; -1: not chosen yet
};

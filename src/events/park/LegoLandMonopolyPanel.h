#pragma once
// A figure with what it brings, to play with or to buy; or the card that the board has drawn. However the card closes, it counts.
#include "events/park/LegoLandSystem.h"
#include "framework/ui/UIObject.h"

class LegoLandMonopolyPanelCom;
class LegoLandTokenModel;

class LegoLandMonopolyPanel : public CFramework::UIObject {
public:
    static void AddTokenPanel(LegoLandTokenModel& token);
    static void AddEventPanel(LegoMonopolyCards card, Callback<void()> taken);
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void InitData(bool isEvent);
    void RefreshTokenUI();
    void ShowAbility();
    void TokenPayBtnCb();
    Ref<LegoLandMonopolyPanelCom> m_panel;
    Ref<LegoLandTokenModel> token_;
    Callback<void()> taken_;
};

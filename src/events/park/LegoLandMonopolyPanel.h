#pragma once
// Shows a token with its effect, or the card that the board has drawn. The player can choose an unlocked token, and buy some of the others.
// The card's reward isn't lost, however the panel is closed.
#include "events/park/LegoMonopolyTypes.h"
#include "framework/ui/UIObject.h"

class LegoLandMonopolyPanelCom;
class LegoLandTokenModel;

class LegoLandMonopolyPanel : public CFramework::UIObject {
public:
    static void AddTokenPanel(LegoLandTokenModel& model);
    static void AddEventPanel(LegoMonopolyCards card);
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void InitData(bool isEvent);
    void SetLegoLandTokenModel(LegoLandTokenModel& model);
    void RefreshTokenUI();
    void ShowAbility();
    void CloseBtnCb();
    void TokenEquipBtnCb();
    void TokenPayBtnCb();
    Ref<LegoLandMonopolyPanelCom> m_panel;
    Ref<LegoLandTokenModel> _landTokenModels;
    LegoMonopolyCards _card = LegoMonopolyCards::Advance10;
    bool _isEvent = false;
};

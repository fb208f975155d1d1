#pragma once
// Shows a token and its effect; the player can choose an unlocked token, and buy some of the others. Or shows the card that the board has
// drawn, whose reward isn't lost, however the panel is closed.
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

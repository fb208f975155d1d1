#pragma once
// The screen of the aquarium: the way to the dice, managers, shop, double income, and who comes with a gift.
#include "ui/hud/WorldHud.h"

class AquariumMainPanelCom;
class UnlockTours;

class AquariumMainPanel : public WorldHud {
public:
    AquariumMainPanel();
    ~AquariumMainPanel() override;
    void Init() override;

protected:
    bool IsOver() override;
    void OnCovered() override;
    void OnReturn(bool isForced) override;

private:
    void UpdateAdventureState();
    void OnClickAdventure();
    Ref<AquariumMainPanelCom> m_panel;
    std::unique_ptr<UnlockTours> tours_;
    bool isShowAdventureTween = false;
};

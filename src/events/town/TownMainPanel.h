#pragma once
// The main panel of the town: buttons for the harbour, the settings and offers, and a menu for the doubled income, the houses, the managers
// and the shop.
#include "ui/hud/WorldHud.h"

class BubbleHost;
class TownMainPanelCom;

class TownMainPanel : public WorldHud {
public:
    TownMainPanel();
    ~TownMainPanel() override;
    static void ShowSample();
    void Init() override;
    void SetBuildingUpgrade() { isBuildingUpgrade = true; }  // the centre's growth is shown when the last open panel closes

private:
    void Bind();
    void OnSecond() override;
    void OnReturn(bool isForced) override;
    void InitChapterGiftBag();
    void RefreshChapterBagTime();
    void OnClickHomeBtn();
    void OnClickShopBtn();
    void ClickChapterBag();
    void OnTutorialFinish();
    Ref<TownMainPanelCom> m_panel;
    std::unique_ptr<BubbleHost> m_bubbles;
    bool isBuildingUpgrade = false, isBagOffered_ = false;
};

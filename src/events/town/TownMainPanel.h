#pragma once
// The screen of the town: the way home, what passes, and a menu with the double income, the houses, their managers and the shop.
#include "ui/hud/WorldHud.h"

class BubbleHost;
class TownMainPanelCom;

class TownMainPanel : public WorldHud {
public:
    TownMainPanel();
    ~TownMainPanel() override;
    static void ShowSample();
    void Init() override;
    void SetBuildingUpgrade() { isBuildingUpgrade = true; }  // shown as soon as nothing lies over the town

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

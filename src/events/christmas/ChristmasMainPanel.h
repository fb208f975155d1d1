#pragma once
// The screen of the Christmas village. In the middle of its menu stands the tree, which leads to the bingo board.
#include "ui/hud/WorldHud.h"

class BubbleHost;
class BuffOffers;
class UnlockTours;
class VipNodeCom;

class ChristmasMainPanel : public WorldHud {
public:
    ChristmasMainPanel();
    ~ChristmasMainPanel() override;
    void Init() override;

protected:
    void OnFrame() override;
    void OnSecond() override;
    void OnReturn(bool isForced) override;

private:
    void ShowPack();
    void ShowRecipes();
    std::unique_ptr<BubbleHost> bubbles_;
    std::unique_ptr<BuffOffers> buffs_;
    std::unique_ptr<UnlockTours> tours_;
    Ref<VipNodeCom> sleigh_;
    float sleighRests_ = 30;  // seconds
};

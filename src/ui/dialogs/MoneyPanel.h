#pragma once
// Offers coins to players who don't have enough: a sum as it is, or five times as much for a video. The same dialog makes up for a fault of the game.
#include "engine/numbers/BigInteger.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"
#include "models/interfaces/IPanels.h"

class MoneyPanelCom;

class MoneyPanel : public CFramework::UIObject {
public:
    // If the player has taken coins in the last 30 seconds, or 90 with the ad-free game, this opens the shop instead, if it is already available.
    static void AddMoneyPanel();
    static void AddMoneyPanel(BugCompensateType type);
    static void ShowSample();
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    static constexpr int AdTimes = 5;
    void InitView();
    void InitFixReward(BugCompensateType type);
    void Decline();
    Ref<MoneyPanelCom> m_panel;
    BigInteger money;
    GameType _gameType = GameType::Normal;
    bool isInitPanel = false, isClose = false;
    Callback<void()> callBack;  // pays the compensation, however the panel closes
    int layer_ = 9790;
};

#pragma once
// Offers a gift of coins: a sum as it is, or five times as much for a video. The same dialog gives gems or crystals as compensation for a
// fault of the game.
#include "engine/numbers/BigInteger.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"
#include "models/interfaces/IPanels.h"

class MoneyPanelCom;

class MoneyPanel : public CFramework::UIObject {
public:
    // Offers the gift of coins. If the player took one in the last 30 seconds, or 90 with the ad-free game, opens the shop instead, unless
    // it is still locked. In the harbour, starts the VIP's tutorial instead if that isn't finished.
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
    void ShowFilm();
    Ref<MoneyPanelCom> m_panel;
    BigInteger money;
    GameType _gameType = GameType::Normal;
    bool isInitPanel = false, isClose = false;
    Callback<void()> callBack;  // pays the compensation, however the panel closes
    int layer_ = int(CFramework::eUILayer::MoneyPanel);
};

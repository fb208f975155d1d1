#pragma once
// Pays the income of the market's sales: as it is, or several times as much for a video. Videos also increase the limit of this heap of money.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class MarketCashPanelCom;

class MarketCashPanel : public CFramework::UIObject {
public:
    // Number of bundles of money, their limit, and what they are worth.
    static void OpenPannel(int curCount, int maxCount, const BigInteger& money);
    static void ShowSample();
    // Factor on the reward for a video: the smaller the reward, the higher the factor.
    static int TimesOf(const BigInteger& reward, const BigInteger& incomePerMinute);
    int GetCurrentSortLayer() override { return 9704; }
    void Init() override;

private:
    void ShowNextLevel(const std::string& button);
    void Claim();
    void ClaimByVideo();
    Ref<MarketCashPanelCom> m_panel;
    BigInteger _reward;
    int _bundles = 0;
    int ADRewardIndex = 2;
};

#pragma once
// Pays out what the market has sold: as it is, or many times as much for a video. Videos also make the heap grow.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class MarketCashPanelCom;

class MarketCashPanel : public CFramework::UIObject {
public:
    static void OpenPannel(int curCount, int maxCount, const BigInteger& money);  // bundles, how many there is room for, what they are worth
    static void ShowSample();
    static int TimesOf(const BigInteger& reward, const BigInteger& incomePerMinute);  // the less it is, the more a video gives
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

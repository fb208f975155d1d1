#pragma once
// Shows what chests gave, one thing at a tap, the newest chest first. Everything is paid the moment a chest opens: whatever closes
// the panel, nothing is lost or paid twice.
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"
#include "shop/chests/ChestContents.h"
#include "ui/pieces/Winnings.h"

class ChestOpenPanelCom;

class ChestOpenPanel : public CFramework::UIObject {
public:
    static void OpenChest(ChestType type);
    static void WaitForGuide();  // the tutorial's hand lifts the lid, then taps count again
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9710; }
    void Init() override;
    void Close() override;
    Callback<void()> over;  // what follows when it closes

private:
    void Queue(const ChestReward& chest);
    void ShowClosed();
    void Rattle();
    void Settle();
    void OnClickTocuhArea();
    void OnGuide();
    void Advance();
    void ShowCards(const ChestReward::Cards& cards);
    void ShowExtra(const PropInfo& prop);
    void ShowCard(const std::string& rarity, const std::string& face, const std::string& icon, const std::string& title, int count);
    void ShowAmount(const std::string& picture, const char* icon, const char* title, const BigInteger& amount);
    void OpenLid();
    void SpringOpen();
    void ShowReward();
    Callback<void()> AfterClosing();
    Ref<ChestOpenPanelCom> m_panel;
    std::vector<ChestReward> _rewardList, _allReward;  // still to show, the last one first; all since it opened
    std::vector<Winnings> winnings_;                   // that fly to their counters when it closes
    bool isPlayOpen = false, canPlay = true;
    Tween rattling_;
};

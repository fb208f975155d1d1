#pragma once
// The way to the next chapter: clouds close over the screen, the new scene loads behind them, a card shows the chapter and
// another its first reward, and the clouds open again when the player takes it. Each step is guarded: one that fails can't
// leave the player in the clouds.
#include "engine/Context.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Routine.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"

class CloudPanelCom;

// What the transition asks of the game; filled by app/. What is empty is left out.
struct ChapterRules {
    struct Reward {
        std::string iconUrl, name;
        BigInteger amount;
    };
    int (*GetCurrentChapterUseIndex)() = nullptr;       // counted from 1
    Reward (*GetUnlockReward)() = nullptr;              // the current chapter's first
    std::string (*GetDisplayName)() = nullptr;          // the current chapter's, in the player's language
    void (*ChangeSize)(bool away) = nullptr;            // of what the world's camera sees
    void (*CheckOpenInterstitialAd)() = nullptr;
    void (*ReportChapterStart)() = nullptr;
    void (*AddChapterGiftPanel)(int index) = nullptr;
    bool (*IsAquariumOnLastMap)() = nullptr;
    static ChapterRules& Get() { return Context::Of<ChapterRules>(); }
};

class CloudPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9980; }
    void Init() override;

    void PlaySceneOut();  // the clouds close
    void SailAcross();
    void PlaySceneIn();   // and open
    // The next chapter's name, its icon and its income bonus, "x150%".
    Routine PlaySceneChangeAnim(std::string chapterName, std::string chapterIconUrl, std::string chapterPlugin);
    Routine PlaySceneChangeAnim(GameType type, int id);
    Routine SceneChangeAnimOver();

private:
    static constexpr float ANIM_SEC = 2;
    static int ChapterIndex();
    void FitClouds();
    void OnChapterLoaded();
    void PlaceCards();
    void ShowChapterCard(const std::string& icon, const std::string& name);
    void ShowRewardCard();
    void GoTo(GameType type, int id);
    void OfferGiftPack();
    Ref<CloudPanelCom> m_panel;
    bool leaves_ = false;
};

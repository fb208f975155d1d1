#pragma once
// The way to the next chapter: clouds close over the screen, the new scene loads behind them, a card shows the chapter and
// another the coins to start with, and the clouds open again when the player claims them. Each step is guarded: one that fails can't
// leave the player in the clouds.
#include "engine/time/Routine.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"

class CloudPanelCom;

class CloudPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9980; }
    void Init() override;

    void PlaySceneOut();  // the clouds close
    void SailAcross();
    void PlaySceneIn();   // and open
    // The next chapter's name and its income bonus, "×150%"; its picture is the map's.
    Routine PlaySceneChangeAnim(std::string chapterName, std::string chapterIconUrl, std::string chapterPlugin);
    Routine PlaySceneChangeAnim(GameType type, int id);
    Routine SceneChangeAnimOver();
    static void OfferPackOf(int chapter);  // while it is on sale

private:
    static constexpr float ANIM_SEC = 2;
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

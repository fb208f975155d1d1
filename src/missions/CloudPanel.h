#pragma once
// The transition to the next chapter. Clouds close over the screen, and the new scene loads behind them. One card shows the chapter and another
// its reward of coins; the clouds open when the player claims the reward. An error in one step doesn't stop the others, so that the player
// doesn't get stuck behind the clouds. PlaySceneChangeAnim(GameType, int) is unused: SceneQuickChangePanel shows the change to another world.
#include "engine/time/Routine.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"

class CloudPanelCom;

class CloudPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::CloudPanel); }
    void Init() override;

    void PlaySceneOut();  // closes the clouds
    void SailAcross();
    void PlaySceneIn();  // opens the clouds
    // `chapterPlugin` is the new chapter's factor for the income, such as "×142%"; if it is empty, it isn't shown. `chapterIconUrl` isn't
    // used: the card shows the chapter's sprite from the map.
    Routine PlaySceneChangeAnim(std::string chapterName, std::string chapterIconUrl, std::string chapterPlugin);
    Routine PlaySceneChangeAnim(GameType type, int id);
    Routine SceneChangeAnimOver();
    static void OfferPackOf(int chapter);  // opens the chapter's gift pack if it is on sale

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
    bool isLeaving_ = false;
};

#pragma once
// The transition to another chapter or world. Clouds close over the screen while the new scene loads. For a new chapter, one card shows the
// chapter and another the coins to start with; the clouds open when the player claims them. An error in one step doesn't stop the others,
// so the player can't get stuck behind the clouds.
#include "engine/time/Routine.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"

class CloudPanelCom;

class CloudPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9980; }
    void Init() override;

    void PlaySceneOut();  // closes the clouds
    void SailAcross();
    void PlaySceneIn();  // opens the clouds
    // `chapterPlugin` is the next chapter's income bonus, such as "×150%". `chapterIconUrl` isn't used: the card shows the chapter's sprite
    // of the map.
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
    bool leaves_ = false;
};

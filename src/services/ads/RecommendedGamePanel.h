#pragma once
// Recommends another game, with gems for opening its page. It is shown again until the player has accepted once.
#include "framework/ui/UIObject.h"

class RecommendedGamePanel : public CFramework::UIObject {
public:
    static bool CanOpen();  // after a chapter's first star, from the third chapter on, if the remote configuration has a game to recommend
    static void ShowSample();
    void Init() override;
    int GetCurrentSortLayer() override;

private:
    static constexpr int Gems = 200;
    void Accept();
};

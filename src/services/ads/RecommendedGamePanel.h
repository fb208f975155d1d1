#pragma once
// Recommends another game, with a gift for having a look at it. It comes back until the player has accepted once.
#include "framework/ui/UIObject.h"

class RecommendedGamePanel : public CFramework::UIObject {
public:
    static bool CanOpen();  // after the reward for a chapter's first star
    static void ShowSample();
    void Init() override;
    int GetCurrentSortLayer() override;

private:
    static constexpr int Gems = 200;
    void Accept();
};

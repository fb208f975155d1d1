#pragma once
// Recommends another game, and pays gems for opening its page. It appears again until the player has accepted once.
#include "framework/ui/UIObject.h"

class RecommendedGamePanel : public CFramework::UIObject {
public:
    static bool CanOpen();  // only with a chapter's first star, from the third chapter on
    static void ShowSample();
    void Init() override;
    int GetCurrentSortLayer() override;

private:
    static constexpr int Gems = 200;
    void Accept();
};

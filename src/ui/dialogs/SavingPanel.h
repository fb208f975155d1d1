#pragma once
// Tells the player that his game can't be saved, that his saved game was damaged, or that the cloud's can't be used. When it can be saved
// again, a short tip says so.
#include "framework/ui/UIObject.h"

class SavingPanel : public CFramework::UIObject {
public:
    static void Watch();  // for as long as the game runs; it speaks only where no other panel is open
    static void Open(const std::string& title, const std::string& text);
    int GetCurrentSortLayer() override { return 9912; }
    void Init() override;
};

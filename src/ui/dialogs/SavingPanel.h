#pragma once
// Says that the game can't be saved, that the saved game was damaged, or that the one from the cloud can't be used. When saving works
// again, a short message says so.
#include "framework/ui/UIObject.h"

class SavingPanel : public CFramework::UIObject {
public:
    static void Watch();  // call it once; opens the panel only when no other panel is open
    static void Open(const std::string& title, const std::string& text);
    int GetCurrentSortLayer() override { return 9912; }
    void Init() override;
};

#pragma once
// Says that the game can't be saved, that the saved game was damaged, or that the one from the cloud can't be used. When saving works
// again, a short message says so.
#include "framework/ui/UIObject.h"

class SavingPanel : public CFramework::UIObject {
public:
    // Call it once. It reports a problem as soon as only the main panel is open. During a tutorial, it only reports a saved game that is
    // damaged or can't be read, or one from the cloud that can't be used.
    static void Watch();
    static void Open(const std::string& title, const std::string& text);
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::SavingPanel); }
    void Init() override;
};

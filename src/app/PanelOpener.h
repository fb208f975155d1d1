#pragma once
// Opens the panels that the models ask for. What has no panel yet stays closed.
#include "models/neighbours/IPanels.h"

class PanelOpener : public IPanels {
public:
    void OpenStarReward(const std::vector<PropInfo>& rewards, int star) override;
    void OpenChest(ChestType type) override;
    bool IsOfflinePanelOpen() override;
    void AfterOfflinePanel(std::function<void()> action) override;
    void OpenOfflinePanel(GameType world, int minutes) override;
    void OpenSceneChange(const std::string& title, const std::string& picture) override;
};

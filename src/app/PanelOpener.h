#pragma once
// Opens panels for the models, which can't include them.
#include "models/interfaces/IPanels.h"

class PanelOpener : public IPanels {
public:
    void OpenCompensation(BugCompensateType type) override;
    void ShowProps(const std::vector<PropInfo>& props, const std::string& title) override;
    void ShowNewProp(int prop, int count) override;
    void ShowNewManager(const std::string& title, ManagerModel* manager) override;
    void OpenStarReward(const std::vector<PropInfo>& rewards, int star) override;
    void OpenChest(ChestType type) override;
    void OfferCoins() override;
    bool TopLayerIsMainPanel() override;
    bool IsPrizeOpen() override;
    bool IsLoadingScreenShown() override;
    bool IsOfflinePanelOpen() override;
    void AfterOfflinePanel(std::function<void()> action) override;
    void OpenOfflinePanel(GameType world, int minutes) override;
    void StartPopUps() override;
    void OpenSceneChange(const std::string& title, const std::string& picture, const std::string& nameKey) override;
};

#pragma once
// Panels that models open or wait for.
#include <functional>
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

class ManagerModel;

enum class BugCompensateType { MoneyBug, AquariumCrystalBug };

struct IPanels : Tracked {
    virtual void OpenStarReward(const std::vector<PropInfo>&, int /*star*/) {}
    virtual void OpenCompensation(BugCompensateType) {}
    virtual void ShowProps(const std::vector<PropInfo>&, const std::string& /*title*/) {}
    virtual void ShowNewProp(int /*prop*/, int /*count*/) {}
    virtual void ShowNewManager(const std::string& /*title*/, ManagerModel*) {}
    virtual void OpenChest(ChestType) {}
    virtual void OpenSceneChange(const std::string& /*title*/, const std::string& /*picture*/, const std::string& /*nameKey*/) {}
    virtual bool TopLayerIsMainPanel() { return true; }
    virtual bool IsPrizeOpen() { return false; }           // an opened chest or a list of rewards
    virtual bool IsLoadingScreenShown() { return false; }  // between two worlds; when it closes, it pays the rewards that the player must see
    virtual bool IsOfflinePanelOpen() { return false; }
    virtual void AfterOfflinePanel(std::function<void()> /*action*/) {}
    virtual void OpenOfflinePanel(GameType, int /*minutes*/) {}
    virtual void OfferCoins() {}   // offers a gift of coins, or the shop
    virtual void StartPopUps() {}  // starts the panels that greet the player one after the other
};

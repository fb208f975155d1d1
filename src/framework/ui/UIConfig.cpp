#include "framework/ui/UIConfig.h"

#include <map>

namespace CFramework {
using enum eUIEffect;

const UIConfigData UIConfig::fullUiAnim{{TweenScaleIn, TweenAlphaIn}, {TweenAlphaOut}, true};
const UIConfigData UIConfig::fullUiNoHideMainAnim{{TweenScaleIn, TweenAlphaIn}, {TweenAlphaOut}, false};
const UIConfigData UIConfig::fullNoAnim{{TweenEmptyIn}, {TweenEmptyOut}, true};
const UIConfigData UIConfig::popUiAnim{{TweenScaleVerticalIn_PunchScaleEnd}, {TweenVerticalOut_PunchStart}, false};
const UIConfigData UIConfig::popUiHideMainAnim{{TweenScaleVerticalIn_PunchScaleEnd}, {TweenEmptyOut}, true};
const UIConfigData UIConfig::managerDetailAnim{{TweenScaleIn, TweenAlphaIn}, {TweenScaleOut}, false};

const UIConfigData* UIConfig::GetUIConfig(std::string_view type) {
    static const std::map<std::string_view, UIConfigData> m_uiConfigDict = [] {
        constexpr bool hidesScene = true;
        struct {
            std::string_view type;
            const UIConfigData& preset;
            bool isHideScene = false;
        } const rows[] = {
            {"ManagerPanel", fullNoAnim, hidesScene},
            {"OrderPanel", fullNoAnim},
            {"MachinePanel", fullNoAnim},
            {"ShipDetailPanel", fullNoAnim},
            {"MarketSellPanel", fullNoAnim},
            {"MarketWareHousePanel", fullNoAnim},
            {"MarketRoomPanel", fullNoAnim},
            {"RecipePanel", fullNoAnim, hidesScene},
            {"CollectionPanel", fullNoAnim, hidesScene},
            {"RecipeUnlockPanel", fullNoAnim},
            {"MissionPanel", fullNoAnim},
            {"ShopPanel", fullNoAnim, hidesScene},
            {"MachineFullPanel", fullNoAnim, hidesScene},
            {"MapPanel", fullNoAnim, hidesScene},
            {"MergeGemsPanel", fullNoAnim, hidesScene},
            {"RecommendedPanel", fullNoAnim},
            {"ManagerRoastPanel", fullNoAnim},
            {"DiamondCollectionPanel", fullNoAnim},
            {"GetPropsPanel", fullNoAnim},
            {"GetNewGemPanel", fullNoAnim},
            {"VipNoAdPanel", fullNoAnim},
            {"TaskPanel", fullNoAnim, hidesScene},
            {"ChestOpenPanel", fullNoAnim, hidesScene},
            {"ChestRewardPanel", fullNoAnim, hidesScene},
            {"OfflinePanel", fullNoAnim},
            {"ExitPanel", fullNoAnim},
            {"TownRevenueBuffPanel", fullNoAnim, hidesScene},
            {"TownBuildingsFullPanel", fullNoAnim, hidesScene},
            {"TownBuildingPanel", fullNoAnim},
            {"AquariumBuildingPanel", fullNoAnim},
            {"LegoLandBuildingPanel", fullNoAnim},
            {"BattlePassPanel", fullNoAnim},
            {"PlayInterAdPanel", fullNoAnim},
            {"LegoLandTokenCollectionPanel", fullNoAnim, hidesScene},
            {"NetFishUpgradePanel", fullNoAnim},
            {"NetFishCollectPanel", fullNoAnim, hidesScene},
            {"NetFishRewardPanel", fullNoAnim},
            {"SettingsPanel", fullUiAnim},
            {"VIPPanel", fullUiAnim},
            {"MachineBuildPanel", fullUiAnim},
            {"MarketRoomBuildPanel", fullUiAnim},
            {"LoginActivityPanel", fullUiAnim},
            {"MarketBuildPanel", fullUiAnim},
            {"MarketCashPanel", fullUiAnim},
            {"AddBuffPanel", fullUiAnim},
            {"SailingAdventurePanel", fullNoAnim, hidesScene},
            {"MonopolyPanel", fullNoAnim},
            {"ChristmasBingoPanel", fullNoAnim},
            {"AquariumTaskPanel", popUiAnim},
            {"MoneyPanel", popUiAnim},
            {"ChestProbabilityPanel", popUiAnim},
            {"RewardProbabilityPanel", popUiAnim},
            {"ProductUnlockPanel", popUiAnim},
            {"DetailsPanel", popUiAnim},
            {"SailingAdventureEventsPanel", popUiAnim},
            {"SailingAdventureChooseManagerPanel", popUiAnim},
            {"RecipeDetailsPanel", popUiAnim},
            {"GiftCodePanel", popUiAnim},
            {"LegoLandMonopolyPanel", popUiHideMainAnim},
            {"SubscriptionSignPanel", popUiHideMainAnim},
            {"ChapterGiftPanel", popUiHideMainAnim},
            {"PopUpPackPanel", popUiHideMainAnim},
            {"RecommendedGamePanel", popUiHideMainAnim},
            {"SailingAdventureToastPanel", popUiHideMainAnim},
        };
        std::map<std::string_view, UIConfigData> all;
        for (const auto& row : rows) (all[row.type] = row.preset).isHideScene = row.isHideScene;
        return all;
    }();
    auto found = m_uiConfigDict.find(type);
    return found == m_uiConfigDict.end() ? nullptr : &found->second;
}

}  // namespace CFramework

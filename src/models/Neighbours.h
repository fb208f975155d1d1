#pragma once
// What the models ask of features that stand above them. Until a feature answers, its neutral answer holds: nothing open,
// factor 1, count 0, tutorials finished.
//
//     Ask<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, 3);
//     Answer<IMissions>(this);   // the mission manager, once it is there; it ends with its life
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "engine/Context.h"
#include "engine/data/Json.h"
#include "engine/scene/Ref.h"
#include "framework/AppStatic.h"

class ManagerModel;
class MachineModel;
enum class WharfIndex : int;

template <class T>
struct NeighbourPlace {
    Ref<T> other;
    T neutral;
};
template <class T>
T& Ask() {
    auto& place = Context::Of<NeighbourPlace<T>>();
    T* other = place.other.Get();
    return other ? *other : place.neutral;
}
template <class T>
void Answer(T* other) {
    Context::Of<NeighbourPlace<T>>().other = other;
}

struct IAnalytics : Tracked {
    virtual void Event(const std::string& /*name*/, const Json& /*parameters*/ = Json::Object()) {}
    virtual void EventOfDay(const std::string& /*name*/) {}  // with the number of days signed up
    virtual void EventWith(const std::string& /*name*/, const std::string& /*extra*/) {}
};

struct IMissions : Tracked {
    virtual void AddMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/) {}
    virtual void UpdateMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/, int /*value*/) {}
};

struct ISailing : Tracked {
    virtual void GetMoney(const BigInteger&) {}
    virtual void CostDiamonds(int) {}
    virtual void GetConstructionCoin(const BigInteger&) {}
    virtual void UpgradeMachine(int /*times*/) {}
    virtual void UnlockManager(int /*times*/) {}
    virtual void CompleteOrder(int /*count*/) {}
};

struct IPiggyBank : Tracked {
    virtual void AddDiamondCost(int) {}
    virtual void AddMachineReward(int) {}
    virtual void LevelCheck(int) {}
};

struct ITutorials : Tracked {
    virtual bool HasFinishNewerTutorial() { return true; }
    virtual bool HasFinishConveyorTutorial() { return true; }
    virtual bool HasFinishShopTutorial() { return true; }
    virtual bool HasFinishOrderTutorial() { return true; }
    virtual bool HasFinishResantTutorial() { return true; }
    virtual bool HasFinishTownTutorial() { return true; }
    virtual void FinishConveyorTutorial() {}  // for players who are past it without having seen it
    virtual int StartedEventTutorials() { return 0; }  // of sailing adventure, Christmas, aquarium and theme park
    virtual bool IsPanelOpen() { return false; }
    virtual void Save() {}
    virtual void Reset() {}  // the player starts over
};

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectManager() {}
    virtual void InspectMission() {}
    virtual void InspectShop() {}
    virtual void InspectCollection() {}
    virtual void InspectTown() {}
    virtual void InspectTownReward() {}
    virtual void InspectLegoLand() {}
    virtual void InspectChristmas() {}
    virtual void InspectNetFish() {}
    virtual void InspectSailingAdventure() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};

// What the player has bought, and the daily offers.
struct IShop : Tracked {
    virtual bool HasNoad() { return false; }
    virtual bool HasOfflineManager() { return false; }
    virtual bool HasChristmasPartner() { return false; }
    virtual int GetOfflineDuration() { return 2; }  // hours
    virtual float GetOfflineBonus() { return 1; }
    virtual int GetCoupons() { return 0; }
    virtual void SetCoupons(int) {}
    virtual void SetOfflineBonus(float) {}
    virtual void Own(ePropId /*purchase*/) {}  // Noad, OfflineMan, TownBusinessPartner, a pass, a partner ...
    virtual int DiscountedType() { return -1; }
    virtual void ChangeDiscountedType(int /*index*/, bool /*isBuy*/) {}
    virtual void RefreshDaily() {}             // pop-up pack, town partner's chests, town debris, fishing tickets
    virtual void ResetActivityPack() {}
    virtual void ReSetLastChapterBagTime() {}
    virtual bool IsPurchaseInProgress() { return false; }
    virtual void Save() {}
};

enum class BugCompensateType { MoneyBug, AquariumCrystalBug };

// Panels that the models open.
struct IPanels : Tracked {
    virtual void OpenStarReward(const std::vector<PropInfo>&, int /*star*/) {}
    virtual void OpenCompensation(BugCompensateType) {}
    virtual void ShowProps(const std::vector<PropInfo>&, const std::string& /*title*/) {}
    virtual void ShowNewProp(int /*prop*/, int /*count*/, std::function<void()> onClosed) { onClosed(); }
    virtual void ShowNewManager(const std::string& /*title*/, ManagerModel*, std::function<void()> onClosed) { onClosed(); }
    virtual void OpenChest(ChestType) {}
    virtual bool KeepBingoBelowChest() { return false; }  // true when a chest opens over the bingo board, which waits for its end
    virtual void OpenSceneChange(const std::string& /*title*/, const std::string& /*picture*/) {}
    virtual bool IsOfflinePanelOpen() { return false; }
    virtual void AfterOfflinePanel(std::function<void()> /*action*/) {}
    virtual void OpenOfflinePanel(GameType, int /*minutes*/) {}
    virtual void StartPopUps() {}  // the chain shown when play begins
};

// The scenes of the worlds, as far as models touch them.
struct IWorlds : Tracked {
    virtual std::vector<std::pair<WharfIndex, float>> BeltEnergies() { return {}; }
    virtual GameObject* MachineObject(GameType, int /*machineId*/) { return nullptr; }
    virtual GameObject* MarketMoneyObject() { return nullptr; }
    virtual void ReleaseCrates() {}
    virtual void LeaveChapter() {}              // the order cycle hears of it
    virtual void CheckAllActivity(bool /*isSceneStart*/) {}
    virtual void RestartEvents() {}             // sailing adventure, aquarium, Christmas, theme park, on fresh records
    virtual void RefreshChristmas() {}
    virtual void FillGemBoard() {}              // merge gems
};

struct ITowns : Tracked {
    virtual bool HasTowns() { return false; }
    virtual float GetBuff(size_t /*town*/, TownBuffType type, int /*id*/) { return type == TownBuffType::MachineUpgradeDiscount ? 0 : 1; }
    virtual void CenterIsRaised() {}  // town 1's service centre has another level
    // The town that the player is in. Signed in, it has reckoned what it earned since the last visit.
    struct Absence {
        BigInteger reward;
        int seconds = 0;
    };
    virtual Absence SignIn() { return {}; }
    virtual void SignOut(bool /*isLeaving*/) {}
};

struct INetFish : Tracked {
    virtual bool PauseGame() { return false; }  // true when a game runs: it waits for the player's answer
    virtual void SetFishUnlock(int /*fishId*/) {}
};

// The device and its services.
struct IDeviceServices : Tracked {
    virtual std::string AdId() { return "DEFAULT"; }
    virtual std::string DeviceId() { return "DEFAULT"; }
    virtual bool HasNotificationPermission() { return true; }
};

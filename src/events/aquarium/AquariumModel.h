#pragma once
// The aquarium's rules and the player's record of it: the dice, the board's map, the unlocked animals, the tanks and their income.
#include <memory>
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class AquariumBuildingModel;
class AquariumMissionModel;
struct AquariumInfo;
struct MonopolyData;

// An animal, and whether it is unlocked.
struct AquariumFishModel {
    AquariumBiologicalTypes FishType;
    bool IsUnlock;
};

class AquariumModel : public Tracked {
public:
    AquariumModel();
    ~AquariumModel() override;
    void Bind(AquariumInfo& info);  // uses this record from now on
    bool IsInited() const { return info_; }
    AquariumInfo& Info() const { return *info_; }
    Signal<> onBound;  // a record was bound or reset: read everything again

    void BalanceChanged(ePropId kind, const BigInteger& before);
    Signal<const BigInteger&, const BigInteger&> onMoneyChanged;  // [coins before, coins now]
    Signal<int> onDiceThrowsChanged;
    BigInteger TotalCumulativeCoin() const;  // all coins received in this event; they advance its pass
    Signal<const BigInteger&> onMoneyAdd;    // [new TotalCumulativeCoin()]
    BigInteger GetHeartOfSea() const;        // a currency that players can't get yet
    void SetHeartOfSea(const BigInteger& amount);

    // ---- the board
    const MonopolyData& Map() const;
    int GetCurrentMapId() const;
    bool IsLastMap() const;
    void SetCurrentMapId(int id);  // ignores an id that doesn't exist
    Signal<int> onMapChanged;

    // ---- animals: they come in threes. A key unlocks the first, and then its two companions can be won.
    static bool IsMainFish(AquariumBiologicalTypes type) { return int(type) % 3 == 1; }
    static std::string NameOf(AquariumBiologicalTypes type);
    static std::string GetBiologicalSprite(AquariumBiologicalTypes type, bool isDis);
    bool IsBiologicalTypeUnlocked(AquariumBiologicalTypes type) const;
    bool HaveBiologicalCanUnlock() const { return !WinnableAnimals().empty(); }
    AquariumBiologicalTypes GetRandomTypes() const;  // a random locked companion of an unlocked main animal, or None
    void UnlockBiologicalType(AquariumBiologicalTypes type);
    Signal<AquariumBiologicalTypes> onGetNewBiologicalAction;

    // ---- tanks
    const std::vector<std::unique_ptr<AquariumBuildingModel>>& GetAllAquariumBuildingModel() const { return buildings_; }
    AquariumBuildingModel* GetAquariumBuildingModelById(int id) const;
    BigInteger TotalIncome() const;    // sum of the coins that one visitor pays at each tank
    BigInteger AverageIncome() const;  // coins that a visitor of the main building pays

    const std::vector<std::shared_ptr<AquariumMissionModel>>& GetAquariumMissionModels() const;  // all missions in the order of their table

private:
    std::vector<AquariumBiologicalTypes> WinnableAnimals() const;
    AquariumInfo* info_ = nullptr;
    std::vector<std::unique_ptr<AquariumBuildingModel>> buildings_;
};

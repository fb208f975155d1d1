#pragma once
// The aquarium's rules over its record: the dice and the map of the board, the animals that are free, the halls, and what they earn.
#include <memory>
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class AquariumBuildingModel;
class AquariumMissionModel;
struct AquariumInfo;
struct MonopolyData;

// An animal, and whether the player has it.
struct AquariumFishModel {
    AquariumBiologicalTypes FishType;
    bool IsUnlock;
};

class AquariumModel : public Tracked {
public:
    AquariumModel();
    ~AquariumModel() override;
    void Bind(AquariumInfo& info);  // plays on with this record
    bool IsInited() const { return info_; }
    AquariumInfo& Info() const { return *info_; }
    Signal<> onBound;               // everything may be different now

    void BalanceChanged(ePropId kind, const BigInteger& before);
    Signal<const BigInteger&, const BigInteger&> onMoneyChanged;  // from, to
    Signal<int> onDiceThrowsChanged;
    BigInteger TotalCumulativeCoin() const;  // all that was ever earned here: it leads through the pass
    Signal<const BigInteger&> onMoneyAdd;    // it has grown to this
    BigInteger GetHeartOfSea() const;  // a treasure of its own, which nothing brings yet
    void SetHeartOfSea(const BigInteger& amount);

    // ---- the board
    const MonopolyData& Map() const;
    int GetCurrentMapId() const;
    bool IsLastMap() const;
    void SetCurrentMapId(int id);   // nothing for one that doesn't exist
    Signal<int> onMapChanged;

    // ---- animals. They come in threes: the first is won with a key, and its companions can be won from then on.
    static bool IsMainFish(AquariumBiologicalTypes type) { return int(type) % 3 == 1; }
    static std::string NameOf(AquariumBiologicalTypes type);
    static std::string GetBiologicalSprite(AquariumBiologicalTypes type, bool isDis);
    bool IsBiologicalTypeUnlocked(AquariumBiologicalTypes type) const;
    bool HaveBiologicalCanUnlock() const { return !CanBeWon().empty(); }
    AquariumBiologicalTypes GetRandomTypes() const;  // that can be won now
    void UnlockBiologicalType(AquariumBiologicalTypes type);
    Signal<AquariumBiologicalTypes> onGetNewBiologicalAction;

    // ---- halls
    const std::vector<std::unique_ptr<AquariumBuildingModel>>& GetAllAquariumBuildingModel() const { return buildings_; }
    AquariumBuildingModel* GetAquariumBuildingModelById(int id) const;
    BigInteger TotalIncome() const;    // of one guest in each
    BigInteger AverageIncome() const;  // what a guest pays who found no place in his hall

    const std::vector<std::shared_ptr<AquariumMissionModel>>& GetAquariumMissionModels() const;  // all missions, as their table has them

private:
    std::vector<AquariumBiologicalTypes> CanBeWon() const;
    AquariumInfo* info_ = nullptr;
    std::vector<std::unique_ptr<AquariumBuildingModel>> buildings_;
};

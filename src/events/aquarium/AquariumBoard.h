#pragma once
// The rules of the aquarium's dice board: what is on each square, the weight of each roll, and what a square brings. Begin() stores that a
// landing is owed; MonopolyManager moves the submarine there and then calls GetReward().
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "events/shared/DiceRoller.h"

class AquariumModel;

enum class MonopolyRewardTypes { None, LittleGolden, MiddleGolden, GreatGolden, FreeCask, HyperCask, FishCard, Star, Key };

class AquariumBoard : public DiceRoller {
public:
    explicit AquariumBoard(AquariumModel& model);
    bool CanPlayDice() const { return !IsPlaying(); }  // whether the last landing is settled
    Signal<bool> onCanPlayDiceStateChanged;
    int Count() const;
    // What is on the square now: a star replaces the last map's key once it is found, and a free cask replaces a card while no animal can be won.
    MonopolyRewardTypes At(int index) const;
    int PlayerIndex() const;  // the submarine's square; from the roll on, the square where it will stop
    bool IsLandingOwed() const;
    bool IsKeyFound() const;

    // Books the reward of the submarine's square, once. An animal is unlocked immediately; coins and casks are owed until
    // OwedRewards::Pay(owed). After a key, call NextMap() when the player has seen the reward.
    struct Landing {
        MonopolyRewardTypes field = MonopolyRewardTypes::None;
        BigInteger coins = 0;
        AquariumBiologicalTypes animal = AquariumBiologicalTypes::None;
        int owed = 0;
    };
    Landing GetReward();
    void NextMap();
    BigInteger GetRewardByType(MonopolyRewardTypes field) const;                     // coins that the square brings
    float GetMonopolyRewardProbability(MonopolyRewardTypes field) const;             // the square's weight when a total is drawn
    AquariumBiologicalTypes GetCanUnlockAquariumBiologicalTypes(bool isMain) const;  // isMain: the animal of the map's key, otherwise one for a card

    // Spins the wheel. Its result, LastStarValue(), is the factor for a star's coins.
    void GetTurntableValue();
    int LastStarValue() const { return lastStar_; }
    Signal<int> onGetTurntableValueIndex;  // [segment where the wheel stops]

protected:
    int NumberOfThrows() const override;
    int DicePlayTimes() const override;
    std::vector<int> PlayResult() const override;
    float WeightOf(int total) const override;
    void Begin(int total) override;

private:
    AquariumModel& model_;
    int lastStar_ = 0;
};

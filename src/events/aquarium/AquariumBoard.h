#pragma once
// The rules of the ring on which the submarine goes round: what lies where, which throw comes next, and what a field brings. Whoever shows it
// walks the piece and then asks for the landing; until then the record says that it is owed.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "events/shared/DiceRoller.h"

class AquariumModel;

enum class MonopolyRewardTypes { None, LittleGolden, MiddleGolden, GreatGolden, FreeCask, HyperCask, FishCard, Star, Key };

class AquariumBoard : public DiceRoller {
public:
    explicit AquariumBoard(AquariumModel& model);
    bool CanPlayDice() const { return !IsPlaying(); }  // what the last throw brought is settled
    Signal<bool> onCanPlayDiceStateChanged;
    int Count() const;
    MonopolyRewardTypes At(int index) const;  // what lies there now: where no animal is left to win, casks and a star stand in
    int PlayerIndex() const;                  // where the submarine is; from the throw on, where it is going
    bool IsLandingOwed() const;
    bool IsKeyFound() const;

    // Books what the field below the submarine brings, once. Coins and casks are owed to him from now on, until OwedRewards::Pay(owed); an
    // animal is free already, and after a key NextMap follows when he has seen it.
    struct Landing {
        MonopolyRewardTypes field = MonopolyRewardTypes::None;
        BigInteger coins = 0;
        AquariumBiologicalTypes animal = AquariumBiologicalTypes::None;
        int owed = 0;
    };
    Landing GetReward();
    void NextMap();
    BigInteger GetRewardByType(MonopolyRewardTypes field) const;  // its coins
    float GetMonopolyRewardProbability(MonopolyRewardTypes field) const;  // against the others
    AquariumBiologicalTypes GetCanUnlockAquariumBiologicalTypes(bool isMain) const;  // behind the key, or on a card

    // The wheel of stars: what it showed last is what a star brings.
    void GetTurntableValue();
    int LastStarValue() const { return lastStar_; }
    Signal<int> onGetTurntableValueIndex;  // where it stops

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

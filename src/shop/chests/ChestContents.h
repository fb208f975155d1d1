#pragma once
// What a chest holds: cards by the odds of its kind, stars by the chapter, and some minutes of income. Those of the town hold pieces of
// buildings, those of the event worlds cards or something else.
#include <span>
#include <string>

#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "engine/numbers/BigInteger.h"

struct ChestReward {
    struct Cards {
        int manager, count;
    };
    ChestType type = ChestType::ShopPanel_FREECHEST;
    BigInteger Money;
    int Star = 0;
    std::vector<Cards> RewardManager;  // highest rarity first
    std::vector<PropInfo> extra;       // pieces, the last building first; crystals or batteries

    // Draws what a chest holds and pays it in the same frame. Panels only show it.
    static ChestReward Open(ChestType type);
    static ChestReward Draw(ChestType type);
    void Grant() const;  // all of it, at once

    static std::string CardsIn(ChestType type);  // "×4"; "0–10" where something else may lie in their place
    // In percent: of each rarity, from common on; or of a card and of what comes in its place.
    static std::span<const int> Odds(ChestType type);

private:
    void AddCards(const std::vector<int>& managers);
};

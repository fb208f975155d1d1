#pragma once
// What a chest of the main game holds: cards by the odds of its kind, stars by the chapter, and some minutes of income. The chests of
// event worlds are drawn there.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct ChestReward {
    struct Cards {
        int manager, count;
    };
    ChestType type = ChestType::ShopPanel_FREECHEST;
    BigInteger Money;
    int Star = 0;
    std::vector<Cards> RewardManager;  // highest rarity first

    // Draws what a chest holds and pays it in the same frame. Panels only show it.
    static ChestReward Open(ChestType type);
    static ChestReward Draw(ChestType type);
    void Grant() const;  // all of it, at once
};

#pragma once
// An entry of the recipe book: one product of a seafood, by its level, or the seafood itself at level 0. It is a cheap view of the
// player's record, made wherever it is shown. The first look at a new product brings gems, once.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct CollectionInfo;
struct FishData;

class CollectionModel {
public:
    static constexpr int Levels = 4;
    // The pages that the chapter's harbour can fill: one for each of its seafoods.
    static std::vector<SeafoodType> Pages();

    CollectionModel(SeafoodType seafood, int level) : seafood_(seafood), level_(level) {}
    SeafoodType GetSeafoodType() const { return seafood_; }
    int Level() const { return level_; }

    std::string GetCurName() const;
    std::string GetCurDes() const;
    std::string Picture() const;  // grey until the product is known, a question mark when the seafood hasn't it
    BigInteger GetPriceNum() const;
    int GetGem() const;

    bool IsUnlock() const;          // a machine makes it
    bool IsGetReward() const;       // its gems were collected
    bool IsKnown() const { return IsUnlock() || IsGetReward(); }
    bool Exists() const;            // not every seafood has a fourth product
    std::string GetUnlockDesc() const;  // what is missing until a machine makes it
    bool Collect();                 // false when there is nothing to collect

private:
    CollectionInfo* Info() const;
    std::string Key() const;
    SeafoodType seafood_;
    int level_;
};

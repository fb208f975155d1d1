#pragma once
// An entry of the main game's recipe book: one product of a seafood, by its level, or the seafood itself at level 0.
#include "core/Kinds.h"
#include "missions/collection/Recipe.h"

class CollectionModel : public Recipe {
public:
    static constexpr int Levels = 4;
    // The pages that the chapter's harbour can fill: one for each of its seafoods.
    static std::vector<SeafoodType> Pages();

    CollectionModel(SeafoodType seafood, int level);
    SeafoodType GetSeafoodType() const { return seafood_; }
    std::string Picture() const override;  // a question mark when the seafood hasn't it
    BigInteger GetPriceNum() const override;
    int GetGem() const override;
    bool IsUnlock() const override;
    bool IsNextUnlock() const;     // a machine is beyond it
    bool Exists() const override;  // not every seafood has a fourth product
    std::string GetUnlockDesc() const override;

private:
    std::vector<Flag>* Collected() const override;
    const char* SourcePage() const override { return "Menu"; }
    SeafoodType seafood_;
};

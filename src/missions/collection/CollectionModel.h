#pragma once
// An entry of the harbour's recipe book: a product of a seafood, or the seafood itself at level 0.
#include "core/Kinds.h"
#include "missions/collection/Recipe.h"

class CollectionModel : public Recipe {
public:
    static constexpr int Levels = 4;
    // The pages that can be filled in the current chapter, one for each seafood.
    static std::vector<SeafoodType> Pages();

    CollectionModel(SeafoodType seafood, int level);
    SeafoodType GetSeafoodType() const { return seafood_; }
    std::string Picture() const override;  // a question mark if the seafood has no such product
    BigInteger GetPriceNum() const override;
    int GetGem() const override;
    bool IsUnlock() const override;
    bool IsNextUnlock() const;     // whether a machine has passed this product's level
    bool Exists() const override;  // some seafoods have no fourth product
    std::string GetUnlockDesc() const override;

private:
    std::vector<Flag>* Collected() const override;
    const char* SourcePage() const override { return "Menu"; }
    SeafoodType seafood_;
};

#pragma once
// An entry of the harbour's recipe book: a product of a seafood, or the seafood itself at level 0.
#include "core/Kinds.h"
#include "missions/collection/Recipe.h"

class CollectionModel : public Recipe {
public:
    static constexpr int Levels = 4;
    // The seafoods whose pages the recipe book has in the current chapter.
    static std::vector<SeafoodType> Pages();

    CollectionModel(SeafoodType seafood, int level);
    SeafoodType GetSeafoodType() const { return seafood_; }
    std::string Picture() const override;  // a question mark if the seafood has no such product
    BigInteger GetPriceNum() const override;
    int GetGem() const override;
    bool IsUnlock() const override;
    bool IsNextUnlock() const;     // whether the seafood's machines already make a product with a higher number
    bool Exists() const override;  // fourth products exist only in the harbour, at prices above 10000
    std::string GetUnlockDesc() const override;

private:
    std::vector<Flag>* Collected() const override;
    const char* SourcePage() const override { return "Menu"; }
    SeafoodType seafood_;
};

#pragma once
// A product of the Christmas factory. A seafood passes three machines there, and each of them makes one. Orders take them all, so they
// have no price.
#include "core/Kinds.h"
#include "missions/IWarehouseContent.h"
#include "missions/collection/Recipe.h"

class ChristmasCollectionModel : public Recipe, public IOrderRecipeData {
public:
    static constexpr int Levels = 3;
    static std::vector<SpecialSeafoodType> Pages();

    ChristmasCollectionModel(SpecialSeafoodType seafood, int level);
    std::string Picture() const override { return IsKnown() ? GetNormalBg() : GetDisBg(); }
    int GetGem() const override;
    bool IsUnlock() const override;
    std::string GetUnlockDesc() const override;
    int Count() const override;
    std::string GetNormalBg() const override;
    std::string GetDisBg() const override { return GetNormalBg() + "_dis"; }

private:
    std::vector<Flag>* Collected() const override;
    const char* SourcePage() const override { return "Christmas"; }
    SpecialSeafoodType seafood_;
};

#pragma once
// A product of the Christmas village's factory. Level 0 is the seafood itself. Each seafood passes three machines, and each machine makes
// one product of it. The recipe book shows no prices for these products.
#include "core/Kinds.h"
#include "missions/IWarehouseContent.h"
#include "missions/collection/Recipe.h"

struct SpecialCollectionInfo;

class ChristmasCollectionModel : public Recipe, public IOrderRecipeData {
public:
    static constexpr int Levels = 3;
    static std::vector<SpecialSeafoodType> Pages();

    explicit ChristmasCollectionModel(SpecialSeafoodType seafood, int level = 0);
    SpecialSeafoodType GetSeafoodType() const { return seafood_; }
    // Each seafood passes three machines. Returns the index of the one that makes this product, from 0.
    int GetProcessType() const { return level_ - 1; }
    std::vector<std::shared_ptr<ChristmasCollectionModel>> GetSubModels() const { return _subModels; }  // the seafood's products; empty for a product
    SpecialCollectionInfo& GetInfo() const;                                                             // the record of its seafood's page
    // The seafood's products with this number or a lower one aren't announced as new any more.
    int GetReachIndex() const;
    void SetReachIndex(int product);
    std::string Picture() const override { return IsKnown() ? GetNormalBg() : GetDisBg(); }
    int GetGem() const override;
    bool IsUnlock() const override;
    std::string GetUnlockDesc() const override;
    int Count() const override;
    Signal<int>& OnDataChange() override { return onDataChange_; }
    std::string GetNormalBg() const override;
    std::string GetDisBg() const override { return GetNormalBg() + "_dis"; }

private:
    std::vector<Flag>* Collected() const override;
    const char* SourcePage() const override { return "Christmas"; }
    SpecialSeafoodType seafood_;
    std::vector<std::shared_ptr<ChristmasCollectionModel>> _subModels;  // the seafood's products; empty if this is a product
    Signal<int> onDataChange_;
};

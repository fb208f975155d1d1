#pragma once
// A product in the recipe book, or the seafood itself. The harbour uses CollectionModel, the Christmas village ChristmasCollectionModel.
// The progress is in the player's record, not in these objects. Each product gives gems once.
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/numbers/BigInteger.h"

class Recipe {
public:
    virtual ~Recipe() = default;
    std::string GetCurName() const;
    std::string GetCurDes() const;
    virtual std::string Picture() const = 0;               // grey until the product is known
    virtual BigInteger GetPriceNum() const { return {}; }  // 0: the recipe book shows no price
    std::string GetPrice() const;
    virtual int GetGem() const = 0;

    virtual bool IsUnlock() const = 0;  // whether a machine makes it, or has made it before
    bool IsGetReward() const;           // whether its gems were collected
    bool IsKnown() const { return IsUnlock() || IsGetReward(); }
    virtual bool Exists() const { return true; }
    virtual std::string GetUnlockDesc() const = 0;  // what the player must do to unlock it
    bool CanCollect() const;                        // whether its gems can be collected
    bool Collect();                                 // false if there is nothing to collect
    void SetGetReward();                            // marks its gems as collected, without paying them

protected:
    Recipe(std::string_view seafood, int level) : name_(seafood), level_(level) {}
    // For each product, whether its gems were collected. If the last products have no entries, their gems weren't collected. Null if the
    // harbour's recipe book has no page for the seafood.
    virtual std::vector<Flag>* Collected() const = 0;
    virtual const char* SourcePage() const = 0;        // passed to PlayerModel::SetGem(), which ignores it
    std::string name_;                                 // name of the seafood; also the key of its text
    int level_;                                        // number of the product, from 1; 0 for the seafood itself

private:
    std::string TextOf(const char* what) const;
};

// A seafood and all its products.
struct RecipePage {
    std::string title;
    std::vector<std::shared_ptr<Recipe>> products;
};

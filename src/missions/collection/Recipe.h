#pragma once
// A product as the recipe book shows it: the main game's are CollectionModel, those of the Christmas factory ChristmasCollectionModel.
// It is a cheap view of the player's record, made wherever it is shown. The first look at a new product brings gems, once.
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
    virtual BigInteger GetPriceNum() const { return {}; }  // 0: it isn't sold
    std::string GetPrice() const;
    virtual int GetGem() const = 0;

    virtual bool IsUnlock() const = 0;  // a machine makes it
    bool IsGetReward() const;           // its gems were collected
    bool IsKnown() const { return IsUnlock() || IsGetReward(); }
    virtual bool Exists() const { return true; }
    virtual std::string GetUnlockDesc() const = 0;  // what is missing until a machine makes it
    bool CanCollect() const;                        // its gems wait
    bool Collect();                                 // false when there is nothing to collect
    void SetGetReward();                            // marks them, without paying

protected:
    Recipe(std::string_view seafood, int level) : name_(seafood), level_(level) {}
    virtual std::vector<Flag>* Collected() const = 0;  // the record's marks, one for each product
    virtual const char* SourcePage() const = 0;        // where its gems are counted
    std::string name_;                                 // the seafood's, and the key of its text
    int level_;                                        // from 1 on; 0 stands for the seafood itself

private:
    std::string TextOf(const char* what) const;
};

// One seafood with all that is made of it.
struct RecipePage {
    std::string title;
    std::vector<std::shared_ptr<Recipe>> products;
};

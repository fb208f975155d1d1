#pragma once
// The saved record of the recipe book: the products that the player knows, and those whose gems they have collected.
#include <vector>

#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct CollectionInfo {  // one seafood's page of the recipe book
    int reachIndex = 0;
    SeafoodType seafoodType = SeafoodType::Salmon;
    std::vector<Flag> Collect;
    FIELDS(reachIndex, seafoodType, Collect)
    void InitDefault();
};

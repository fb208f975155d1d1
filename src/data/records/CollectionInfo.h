#pragma once
// What the player has collected for his products.
#include <vector>

#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct CollectionInfo {  // a seafood's page of the collection book
    int reachIndex = 0;
    SeafoodType seafoodType = SeafoodType::Salmon;
    std::vector<Flag> Collect;
    FIELDS(reachIndex, seafoodType, Collect)
    void InitDefault();
};

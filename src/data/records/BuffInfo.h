#pragma once
// Something that helps for a while, such as double income.
#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct BuffInfo {
    int Id = 0;
    int EndTime = 0;  // game time, good for this run
    int BuffType = 0;
    int PlayTime = 0;  // Unix time, good for all runs
    bool isWatch = false;
    FIELDS(Id, EndTime, BuffType, PlayTime, isWatch)
    static BuffInfo GetNew(::BuffType t, int time);
    int GetBuffType() const { return BuffType; }
    bool IsOutOfTime();  // from then on it isn't watched any more
};
